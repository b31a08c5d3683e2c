import { onReset } from '#framework/core/program';
import { GardenModel } from '#games/garden/data/GardenModel';
import type { GardenHomeData } from '#games/garden/data/GardenTypes';
import type { GardenVisitorProfile } from '#games/garden/social/GardenStealTypes';
import { GardenTaskModel } from '#games/garden/tasks/GardenTaskModel';

/** What the garden's services use of the running program. */
export interface GardenApp {
  dataCenter: {
    readonly garden: GardenModel;
    readonly gardenTask: GardenTaskModel;
    readonly gardenSceneMode: {
      enterVisitorMode(
        homeData: GardenHomeData,
        profile: GardenVisitorProfile,
        preview?: boolean,
        /** Null: not known. */
        hostCanSteal?: boolean | null,
        showFriendBar?: boolean,
      ): void;
    };
  };
  uiManager: { open(screen: string, data?: unknown): Promise<unknown> };
  i18nManager: { t(key: string, params?: Record<string, unknown>): string };
  /** Takes over the session's settings for watching slow frames. */
  syncJankMonitorFromApiConfig(): void;
}

/** Lets the services work before, or without, a boot component. */
const withoutScreens = (): GardenApp => ({
  dataCenter: {
    garden: new GardenModel(),
    gardenTask: new GardenTaskModel(),
    gardenSceneMode: { enterVisitorMode() {} },
  },
  uiManager: { open: async () => null },
  i18nManager: { t: (key) => key },
  syncJankMonitorFromApiConfig() {},
});

let app = withoutScreens();
onReset(() => {
  app = withoutScreens();
});

export const gardenApp = () => app;

/** The boot component puts itself here when it starts. */
export function setGardenApp(running: GardenApp): void {
  app = running;
}

/** The owner's garden. */
export const ownGarden = () => app.dataCenter.garden;
