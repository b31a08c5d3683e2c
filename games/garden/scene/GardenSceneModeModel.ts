import { BaseModel } from '#framework/core/BaseModel';
import { toNumber } from '#framework/core/helpers/record';
import type { GardenHomeData } from '#games/garden/data/records/GardenTypes';
import { hasVisitorStealablePlots } from '#games/garden/social/visiting/GardenStealPlotUtil';
import type { GardenVisitorProfile } from '#games/garden/social/visiting/GardenStealTypes';
import { GARDEN_SCENE_CAPABILITIES } from './GardenSceneCapabilities';
import type { GardenSceneCapabilities, GardenSceneMode, GardenSceneModeState } from './GardenSceneModeTypes';

export const GardenSceneModeEvents = { ModeChanged: 'gardenSceneMode:modeChanged' } as const;

type Events = { [GardenSceneModeEvents.ModeChanged]: [state: GardenSceneModeState] };

const owned = (homeData: GardenHomeData | null): GardenSceneModeState => ({
  mode: 'owner',
  hostUserId: null,
  activeHomeData: homeData,
  visitorProfile: null,
  previewEnabled: false,
});

/** Whose garden the scene shows, and what the player may do in it. */
export class GardenSceneModeModel extends BaseModel<Events> {
  /** The members whose gardens the player has plucked, in turn. */
  readonly pluckedHosts: number[] = [];
  private _state = owned(null);
  private _visitorDailyQuotaLeft: number | null = null;
  private _visitorHostCanSteal: boolean | null = null;
  private _showGuestFriendBar = false;
  /** The ways to a garden are numbered as the player takes them; this is the latest that has led to one. */
  private _arrivedBy = 0;
  private _ways = 0;

  get mode(): GardenSceneMode {
    return this._state.mode;
  }

  get isVisitorMode(): boolean {
    return this.mode === 'visitor';
  }

  get isOwnerMode(): boolean {
    return this.mode === 'owner';
  }

  get activeHomeData(): GardenHomeData | null {
    return this._state.activeHomeData;
  }

  get visitorProfile(): GardenVisitorProfile | null {
    return this._state.visitorProfile;
  }

  get hostUserId(): number | null {
    return this._state.hostUserId;
  }

  /** How often the visitor may still pluck today; null while that isn't known. */
  get visitorDailyQuotaLeft(): number | null {
    return this._visitorDailyQuotaLeft;
  }

  /** Whether the visited member can still be plucked from; null while that isn't known. */
  get visitorHostCanSteal(): boolean | null {
    return this._visitorHostCanSteal;
  }

  get showGuestFriendBar(): boolean {
    return this._showGuestFriendBar;
  }

  get capabilities(): GardenSceneCapabilities {
    const capabilities = GARDEN_SCENE_CAPABILITIES[this.mode];
    if (this.isOwnerMode) return capabilities;
    const plots = this.activeHomeData?.plots ?? [];
    const canStealFromLand = hasVisitorStealablePlots(
      plots,
      this.visitorDailyQuotaLeft,
      this.visitorHostCanSteal,
    );
    return { ...capabilities, canStealFromLand };
  }

  can(capability: keyof GardenSceneCapabilities): boolean {
    return this.capabilities[capability];
  }

  /** Begins a way to a garden. Gives what to ask at its end: false if a later way has led to one meanwhile. */
  setOut(): () => boolean {
    const way = ++this._ways;
    return () => {
      if (way < this._arrivedBy) return false;
      this._arrivedBy = way;
      return true;
    };
  }

  /** Coming home is always announced, whatever `emitModeChanged` says. */
  enterOwnerMode(homeData: GardenHomeData | null, { emitModeChanged = true } = {}): void {
    const isComingHome = this.isVisitorMode;
    this._enter(owned(homeData), null, false);
    if (emitModeChanged || isComingHome) this._announce();
  }

  updateFromServer(homeData: GardenHomeData): void {
    this.enterOwnerMode(homeData);
  }

  enterVisitorMode(
    homeData: GardenHomeData,
    profile: GardenVisitorProfile,
    previewEnabled = false,
    hostCanSteal: boolean | null = null,
    showGuestFriendBar = false,
  ): void {
    const state: GardenSceneModeState = {
      mode: 'visitor',
      hostUserId: toNumber(profile.userId) || null,
      activeHomeData: homeData,
      visitorProfile: profile,
      previewEnabled,
    };
    this._enter(state, hostCanSteal, showGuestFriendBar);
    this._announce();
  }

  /** Changes `capabilities`, without an event. */
  setVisitorDailyQuotaLeft(count: number): void {
    this._visitorDailyQuotaLeft = count;
  }

  /** Seen when `capabilities` are next read; nobody is told. */
  setVisitorHostCanSteal(canSteal: boolean): void {
    this._visitorHostCanSteal = canSteal;
  }

  private _enter(state: GardenSceneModeState, hostCanSteal: boolean | null, showFriendBar: boolean): void {
    this._state = state;
    this._visitorDailyQuotaLeft = null;
    this._visitorHostCanSteal = hostCanSteal;
    this._showGuestFriendBar = showFriendBar;
  }

  private _announce(): void {
    this.notify(GardenSceneModeEvents.ModeChanged, this._state);
  }
}
