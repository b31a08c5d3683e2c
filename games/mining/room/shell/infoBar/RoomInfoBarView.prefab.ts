/*
 * Describes the info bar's two cards as node data. RoomInfoBarView finds `Timer`, `TimerValue` and
 * `CoinValue` by name, so those names must match in both places.
 */
import type { NodeSpec } from '#engine/view/build';
import { words } from '#framework/ui/kit/specs';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { mine } from '#games/mining/ui/specs';
import { RoomInfoBarView } from './RoomInfoBarView';

const { timerBg, timerClock, coinBg, coinJar } = MiningUiPaths.roomInfo;
const title = (text: string) => ({ text, color: '#e6dcff' });

/**
 * Spans x from -190 to -10, while the coin card spans -8 to 192. Together that is 382, twice
 * INFO_CONTENT_HALF, so that constant must follow if a card is moved or resized. The card stays
 * hidden until setTimerVisible shows it.
 */
const timer: NodeSpec = {
  name: 'Timer',
  x: -100,
  size: [180, 88],
  active: false,
  children: [
    { name: 'Bg', size: [180, 88], sprite: timerBg },
    { name: 'Clock', x: -58, sprite: timerClock },
    words('TimerTitle', [25, 20, 112, 26], 18, title('本场剩余时长')),
    words('TimerValue', [24, -12, 112, 43], 32, { text: '00:00', color: '#ffffff', bold: true }),
  ],
};

/**
 * Visible from the start, with the same words that setRoundCoins writes while nothing is being
 * played.
 */
const coin: NodeSpec = {
  name: 'Coin',
  x: 92,
  size: [200, 96],
  children: [
    { name: 'Bg', size: [200, 96], sprite: coinBg },
    { name: 'Jar', x: -58, sprite: coinJar },
    words('CoinTitle', [30, 20, 112, 26], 20, title('本场矿分')),
    words('CoinValue', [30, -12, 112, 44], 24, { text: '未开始', color: mine.lamp, bold: true }),
  ],
};

export const prefabs: Record<string, NodeSpec> = {
  'prefab/mining/room/shell/RoomInfoBar': {
    name: 'RoomInfoBar',
    size: [720, 96],
    with: [RoomInfoBarView],
    children: [timer, coin],
  },
};
