import { expect, test } from 'vitest';
import { playEachTest } from '#apps/host/testing/playEachTest';
import { profile } from '#apps/mining/profile';
import { EditBox } from '#engine/view/EditBox';
import { App } from '#framework/core/App';
import { fakeSvga } from '#framework/ui/svga/svgaFixture';
import { MiningSvgaMockPreview } from '#games/mining/room/developer/MiningSvgaMockPreview.lazy';
import { MiningUiMockPanel } from '#games/mining/room/developer/MiningUiMockPanel.lazy';

const playing = playEachTest(profile);
const { tap, read, node } = playing;

test('the mock panel finds its actions by all words, closes after one, and stays after a failure', async () => {
  const { uiManager } = App.instance;
  void uiManager.open(MiningUiMockPanel, { openSvgaPreview: () => Promise.reject(new Error('no')) });
  await playing.game.play(0.5);
  for (const [search, found] of [
    ['xyz', ['没有匹配的 Mock，换个关键词试试']],
    [' svga  花环', ['SVGA·花环', '六麦位同播（本地 svga_res）']],
  ] as const) {
    node('Input').ensure(EditBox).type(search);
    expect(read('Scroll')).toEqual(found);
  }
  for (const name of ['六麦位同播（本地 svga_res）', '清空', '重播本地玩法']) await tap(name);
  expect(playing.toasts).toEqual(['Mock 失败：六麦位同播（本地 svga_res）', '请关闭当前弹窗后重新进入房间']);
  expect(uiManager.isOpen(MiningUiMockPanel)).toBe(false);
});

test("the preview plays the device's frames in six places, anew on replay, and leaves none running", async () => {
  const players = fakeSvga();
  const running = () => players.filter(({ isPlaying }) => isPlaying).length;
  void App.instance.uiManager.open(MiningSvgaMockPreview);
  await playing.game.play(2);
  expect([read('Sub'), running()]).toEqual([['同播 6/6 · svga_res'], 6]);
  await tap('BtnReplay', 2);
  expect([players.length, running()]).toEqual([12, 6]);
  await tap('BtnReplay', 0);
  await tap('BtnClose', 2);
  expect(running()).toBe(0);
});
