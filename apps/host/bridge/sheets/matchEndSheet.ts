import type { Sheet, Sheets } from './Sheets';

/** Asks whether a match may end early because this member, or "你", leaves the seat; `act` makes it so. */
export const matchEndSheet = (sheets: Sheets, name: string, act: () => unknown): Sheet => ({
  title: '这一局还没结束',
  text: `${name}离开座位，这一局就会提前结束。`,
  groups: [
    {
      look: 'buttons',
      choices: [
        { label: '提前结束', act: sheets.closing(act) },
        { label: '继续玩', act: () => sheets.close() },
      ],
    },
  ],
});
