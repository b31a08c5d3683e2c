/*
 * Redraws the panel from the picks: cards, buttons, the lines that name the choosers, their faces
 * and the hint. It keeps no state between calls and sets both choices anew each time, so it can
 * simply be called after a change. Its nodes are found by name and have to be there as the prefab
 * builds them, with a slot for each player seat.
 */
import type { Node } from '#engine/scene/Node';
import { nodeIn } from '#framework/ui/nodeIn';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { showFace } from '#framework/ui/pictures/showFace';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { dataCenter } from '#games/mining/models';
import { MiningUiPaths } from '#games/mining/resources/MiningUiPaths';
import { PLAYER_SEATS } from '#games/mining/room/mic/seatNumbers';
import type { GamePick, GameSelections } from './gamePick';

const paths = MiningUiPaths.gameSelect;
const AVATAR_SPACING = 44;

/** How the names of a pick's nodes begin, and its card when it is chosen, still open or passed over. */
export const CHOICES = [
  {
    pick: 'stack',
    prefix: 'Higher',
    on: paths.higherCardOn,
    off: paths.higherCardOff,
    dim: paths.higherCardDim,
  },
  {
    pick: 'mining',
    prefix: 'Default',
    on: paths.defaultCardOn,
    off: paths.defaultCardOff,
    dim: paths.defaultCardDim,
  },
] as const;

/** Shows on the panel who has chosen what. Cards and buttons follow the own pick alone. */
export function drawSelections(panel: Node, selections: GameSelections, own: GamePick | undefined): void {
  for (const { pick, prefix, on, off, dim } of CHOICES) {
    const button = nodeIn(panel, `${prefix}Button`)!;
    // In the order of the seats, not of the picks.
    const choosers = PLAYER_SEATS.filter((seat) => selections.get(seat) === pick);
    // With no own pick both cards are off; with 'stack' the Higher card is on and the Default one
    // dim.
    void setPicture(nodeIn(panel, `${prefix}Card`), own === pick ? on : own ? dim : off, {
      meanwhile: off,
    });
    void setPicture(button, own === pick ? paths.buttonOn : paths.buttonOff);
    setShown(panel, `${prefix}SelectedBy`, choosers.length > 0);
    write(panel, `${prefix}SelectedBy`, `${choosers.map((seat) => `${seat}号麦`).join('、')}已选`);
    drawChoosers(button, choosers);
  }
  // One pick, or the same one twice, makes a set of size 1 and so no mismatch.
  drawHint(nodeIn(panel, 'HintBar')!, new Set(selections.values()).size > 1);
}

/**
 * Keeps the faces centred on -132 and moves the label aside for them. Two choosers give a shift of
 * 44 / 2 = 22: the faces stand at -154 and -110, the label at 22. With one or none the shift is 0.
 */
function drawChoosers(button: Node, choosers: number[]): void {
  const shift = (Math.max(0, choosers.length - 1) * AVATAR_SPACING) / 2;
  nodeIn(button, 'Label')!.x = shift;
  for (const seat of PLAYER_SEATS) {
    const slot = nodeIn(button, `Mic${seat}`)!;
    slot.active = choosers.includes(seat);
    if (!slot.active) continue;
    const member = dataCenter().mic.seatAt(seat);
    slot.x = -132 - shift + choosers.indexOf(seat) * AVATAR_SPACING;
    // Without a nickname, or with a blank one, the seat number stands in.
    showFace(slot, member?.avatar, member?.nickname?.trim() || String(seat));
  }
}

function drawHint(bar: Node, isMismatch: boolean): void {
  setShown(bar, 'HintImg', !isMismatch);
  setShown(bar, 'Hint', isMismatch);
}
