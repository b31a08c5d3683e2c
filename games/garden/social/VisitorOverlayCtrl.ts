import { Component } from '#engine/scene/Component';
import type { GardenHomeData } from '#games/garden/data/GardenTypes';
import type { GardenSceneCapabilities } from '#games/garden/scene/GardenSceneModeTypes';
import type { GardenVisitorProfile } from '#games/garden/social/GardenStealTypes';

/** Says whose garden a visitor is in, and leads home. It is not built yet. */
export class VisitorOverlayCtrl extends Component {
  static readonly EVENT_RETURN_HOME_CLICKED = 'garden-visitor-return-home-clicked';
  static readonly EVENT_USER_INFO_CLICKED = 'garden-visitor-user-info-clicked';

  refresh(
    _profile: GardenVisitorProfile | null,
    _capabilities: GardenSceneCapabilities,
    _showModeBadge: boolean,
    _homeData: GardenHomeData | null,
  ): void {}
}
