/*
 * Draws the two cards of the revenge popup from its data. Each function sets both the on and the
 * off look, so it can be called again whenever the data changes and leaves nothing of the former
 * state. A deed counts as possible only if its flag is exactly true, which keeps a card off while
 * the flag is unknown.
 */
import type { Node } from '#engine/scene/Node';
import { enableButton } from '#framework/ui/kit/enableButton';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { writeMarkup } from '#framework/ui/writeMarkup';
import { rivalInk, strong } from '#games/restaurant/rivals/look';
import { showStars, toStars } from '#games/restaurant/rivals/stars';
import { lossText, type RevengeOpenData } from './RevengeOpenData';

/**
 * By way of lossText, 12800 reads 12800元 and a missing amount 0元.
 */
const loss = (amount: unknown) => strong(lossText(amount), rivalInk.red);

export function showBugCard(card: Node, data: RevengeOpenData): void {
  const isOn = data.putBugEnabled === true;
  // A label in the data wins over the built-in texts; an empty one does not.
  write(card, 'Status', data.putBugLabel || (isOn ? '正在烹饪中' : '对方暂未烹饪'));
  writeMarkup(
    card,
    'Desc',
    `放虫后他预估损失营业额${loss(data.putBugLossAmount)}，（3人帮忙捉虫可豁免损失）`,
  );
  // Desc and Tip share one place in the card, as do the two pictures, so the two lists must stay
  // opposites.
  for (const name of ['Desc', 'Illust']) setShown(card, name, isOn);
  for (const name of ['Tip', 'IllustIdle']) setShown(card, name, !isOn);
  enableButton(card, 'BtnBug', isOn, 'red');
}

/**
 * Without a label the clan's name is shown, and without either the line is blanked. A rating of
 * 3.7 lights three stars.
 */
export function showRateCard(card: Node, data: RevengeOpenData): void {
  const isOn = data.badReviewEnabled === true;
  write(card, 'Clan', data.badReviewLabel || data.clanName || '');
  showStars(card, toStars(data.stars));
  writeMarkup(card, 'Desc', `塞差评后，他预估损失营业额${loss(data.badReviewLossAmount)}`);
  setShown(card, 'Desc', isOn);
  setShown(card, 'TipBar', !isOn);
  write(card, 'BtnRate/Label', isOn ? '塞差评' : '已差评');
  enableButton(card, 'BtnRate', isOn, 'violet');
}
