/*
 * Builds the room's menu: tiles for the member list and whatever the dialect adds, then the two
 * ways out.
 */
import type { HostRoom } from '#apps/host/bridge/room/HostRoom';
import { hostPicture } from '#apps/host/hostPicture';
import { memberList } from './memberSheets';
import type { Sheet } from './Sheets';

export const icon = (name: string) => hostPicture(`common/${name}`);

export function menuSheet(room: HostRoom): Sheet {
  const { sheets, dialect } = room;
  const tiles = [
    { label: '在线成员', picture: icon('magnifier'), act: () => sheets.show(memberList(room)) },
    ...(dialect.menuChoices?.(room) ?? []),
  ];
  // Leaving closes the menu before it asks, so that a question shown as a sheet would not be
  // closed with it.
  const waysOut = [
    { label: '收起房间', act: () => room.minimise() },
    { label: '离开房间', act: sheets.closing(() => room.askToLeave()) },
  ];
  return {
    title: room.title,
    groups: [
      { look: 'tiles', choices: tiles },
      { look: 'buttons', choices: waysOut },
    ],
  };
}
