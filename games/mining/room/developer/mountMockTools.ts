import type { Component } from '#engine/scene/Component';
import { offerConsoleHook } from '#framework/core/helpers/consoleHook';
import type { MicStageView } from '#games/mining/room/mic/MicStageView';
import { openMiningSvgaMockPreview, openMiningUiMockPanel } from './openMocks';

/** No menu leads to the developers' tools: they are `__miningMock` in the console, for as long as the owner lives. */
export function mountMockTools(owner: Component, stage: MicStageView): void {
  const tools = {
    openMiningUiMockPanel,
    openMiningSvgaMockPreview,
    setGuestMock: (mode: string | null) => stage.setGuestMock(mode),
    setNamingMock: (isOn: boolean) => stage.setNamingMock(isOn),
  };
  offerConsoleHook(owner, '__miningMock', tools);
}
