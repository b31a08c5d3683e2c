import type { HostFacts, HostMessage } from '#apps/host/bridge/messages';
import { matchEndSheet } from '#apps/host/bridge/sheets/matchEndSheet';
import type { Choice, Sheet, Sheets } from '#apps/host/bridge/sheets/Sheets';
import { HINT_PUSH } from '#apps/host/server/room/hintPush';
import { SETTINGS_PUSH } from '#apps/host/server/room/settingsPush';
import { VOICE_PUSH } from '#apps/host/server/room/voicePush';
import { type Fields, numberOf, recordOf, textOf } from '#framework/core/helpers/record';
import { RoomChat } from './RoomChat';
import { type RoomMember, readMembers } from './readRoom';

/** What differs for the host from one room game to the next. A game's messages file exports it as `dialect`. */
export interface Dialect {
  /** The room that the game opens in; a function where members have one of their own, by their `uid`. */
  roomId: number | ((uid: string) => number);
  /** What the game is told when … */
  onEnter?(room: HostRoom): HostMessage[];
  onLeave?(room: HostRoom): HostMessage[];
  onMinimise?: HostMessage[];
  onRestore?: HostMessage[];
  /** For a game that wants the last word: it is sent this, and then asks to leave by itself. */
  leaveRequest?: HostMessage;
  /** The types of the messages for the player's own chat lines and for the keyboard's height. */
  chatUpsert?: string;
  keyboardInset?: string;
  /** What the game gets in place of a push that it can't read as it is; null for one that the host keeps to itself. */
  translate?(push: Fields, room: HostRoom): HostMessage | null | undefined;
  /** For a game that draws no seats: what each is called on the host's own, from seat 1. */
  seatNames?: string[];
  /** Whether a match would end if this member left the seat. */
  isNeeded?(room: HostRoom, member: RoomMember): Promise<boolean>;
  menuChoices?(room: HostRoom): Choice[];
  cardChoices?(room: HostRoom, member: RoomMember): Choice[];
}

/** The host's side of the voice room: where the player is, who else is there, and the ways out and back in. */
export class HostRoom {
  id: number;
  /** Counts the entries; a game ignores what is said of an earlier one. */
  epoch = 0;
  title = '';
  /** Empty until the join, and after leaving. */
  members: RoomMember[] = [];
  isSpeakerOn = true;
  /** The game asked for the host's own controls to be hidden. */
  areControlsHidden = false;
  readonly chat: RoomChat;
  readonly sheets: Sheets;
  /** For the page, which draws the seats of a game that has none. */
  onChange: () => void = () => {};
  onPush: (push: Fields) => void = () => {};
  /** Set by the side panel, to hear how its switches stand: the choices by their names. */
  onSettings?: (settings: unknown) => void;
  private _uid = '';
  /** Asks whether a running match may end. */
  private _question?: Sheet;

  constructor(
    private readonly _host: Pick<HostFacts, 'ask' | 'tell' | 'userInfo' | 'sheets'>,
    readonly dialect: Dialect,
    player: string,
  ) {
    const { roomId } = dialect;
    this.id = typeof roomId === 'number' ? roomId : roomId(player);
    this.sheets = _host.sheets;
    this.chat = new RoomChat(_host, () => this.id, dialect.chatUpsert);
  }

  get me(): RoomMember | undefined {
    return this.members.find(({ uid }) => uid === this._uid);
  }

  get others(): RoomMember[] {
    return this.members.filter(({ uid }) => uid !== this._uid);
  }

  /** A game that has just been opened is in no room yet, though its player may still be. */
  startOver(): void {
    this.members = [];
    this.onChange();
  }

  /** Joins on the server, and gives the result in the form that the games know. */
  async join(): Promise<Fields> {
    const user = await this._host.userInfo();
    this._uid = textOf(user, 'uid');
    const { code, error, data } = await this._host.ask('/v1/room_intimate/join_room', { room_id: this.id });
    if (code !== 0) return { code: 2, msg: error, fromServer: true, degraded: false, data: null };
    this._read(data);
    void this.showSettings();
    const snapshot = {
      room: data,
      self_uid: this._uid,
      self_member_id: textOf(user, 'member_id'),
      self_family_id: String(this.me?.familyId ?? ''),
      relations: {},
    };
    return { code: 0, msg: '', fromServer: true, degraded: false, data: snapshot };
  }

  /** Has the side panel show how its switches stand, also after one that was refused. */
  async showSettings(): Promise<void> {
    if (this.onSettings && this.me) this.onSettings(await this.ask('/stand-in/room/settings'));
  }

  /** Asks the server to do something in this room. False means that the player was told why not. */
  async call(path: string, body: Fields = {}): Promise<boolean> {
    return (await this.ask(path, body)) !== undefined;
  }

  /** The server's answer about this room. Undefined means that the player was told why there is none. */
  async ask(path: string, body: Fields = {}): Promise<unknown> {
    const { code, error, data } = await this._host.ask(path, { room_id: this.id, ...body });
    if (code === 0) return data;
    this.sheets.toast(error);
    return undefined;
  }

  /** Does what takes a member off the seat, but asks the player first if that ends a match. */
  async unseat(member: RoomMember, act: () => unknown): Promise<void> {
    const name = member.uid === this._uid ? '你' : member.name;
    if (!(await this.dialect.isNeeded?.(this, member))) {
      await act();
      return;
    }
    this._question = matchEndSheet(this.sheets, name, act);
    this.sheets.show(this._question);
  }

  /** For the end of a match, after which `unseat` has nothing to ask. */
  dropQuestion(): void {
    if (this._question && this.sheets.shown === this._question) this.sheets.close();
  }

  /** Takes note of a push, and gives what the game should hear of it. */
  hear(push: Fields, asItIs: HostMessage): HostMessage | undefined {
    if (numberOf(push, 'belong_room_id', this.id) !== this.id) return undefined;
    if (push.msgType === HINT_PUSH) {
      if (!push.isRepeated || !this.sheets.shown) this.sheets.toast(textOf(push, 'text'));
      return undefined;
    }
    if (push.msgType === SETTINGS_PUSH) {
      this.onSettings?.(push.settings);
      return undefined;
    }
    const room = recordOf(push, 'room');
    if (this.me && room.member_list) this._read(room);
    this.onPush(push);
    if (push.msgType !== VOICE_PUSH) {
      const own = this.dialect.translate?.(push, this);
      return own === undefined ? asItIs : (own ?? undefined);
    }
    // A game listens for speakers only if it draws their seats, and not before it joins.
    if (!this.isSpeakerOn || !this.me || this.dialect.seatNames) return undefined;
    return { type: 'GC_ShowRTCEffect', data: { userId: textOf(push, 'member_id'), speaking: true } };
  }

  /** Enters a room, after leaving the present one if it is another. */
  async enter(id = this.id): Promise<void> {
    this.sheets.close();
    if (id !== this.id) await this._quit();
    this.id = id;
    this.epoch++;
    // A game that leaves the seats to its host never asks for the join.
    if (this.dialect.seatNames) await this.join();
    this._tell(this.dialect.onEnter?.(this));
  }

  askToLeave(): unknown {
    return this.dialect.leaveRequest ? this._host.tell(this.dialect.leaveRequest) : this.leave();
  }

  async leave(): Promise<void> {
    await this._quit();
    this._cover('已离开房间', () => this.enter());
  }

  minimise(): void {
    this._tell(this.dialect.onMinimise);
    this._cover('房间已收起', () => this.restore());
  }

  restore(): void {
    this.sheets.close();
    this._tell(this.dialect.onRestore);
  }

  /** Opening the mic also makes the player speak for a moment, since there is no real voice. */
  async toggleMic(): Promise<void> {
    const muted = !this.me?.isMuted;
    if ((await this.call('/stand-in/room/mute', { muted })) && !muted)
      await this.call('/stand-in/room/speak');
  }

  toggleSpeaker(): void {
    this.isSpeakerOn = !this.isSpeakerOn;
    this.sheets.toast(this.isSpeakerOn ? '已打开房间声音' : '已关闭房间声音');
  }

  hideControls(areHidden: boolean): void {
    this.areControlsHidden = areHidden;
    this.onChange();
  }

  /** Tells the game how much of its view the typing sheet covers. */
  reportKeyboard(heightPx: number, viewHeightPx: number): void {
    const type = this.dialect.keyboardInset;
    if (type) this._host.tell({ type, data: { heightPx, viewHeightPx } });
  }

  /** Tells the game what the player chose on one of the host's sheets. */
  tell(message: HostMessage): void {
    this._host.tell(message);
  }

  private async _quit(): Promise<void> {
    if (this.me) await this.call('/stand-in/room/quit');
    this.members = [];
    this._tell(this.dialect.onLeave?.(this));
    this.onChange();
  }

  private _cover(text: string, goBack: () => unknown): void {
    const choices = [{ label: '回到房间', act: goBack }];
    this.sheets.show({ title: this.title, text, isCover: true, groups: [{ look: 'buttons', choices }] });
  }

  private _read(room: unknown): void {
    this.title = textOf(room, 'title');
    this.members = readMembers(room);
    this.onChange();
  }

  private _tell(messages: HostMessage[] = []): void {
    for (const message of messages) this._host.tell(message);
  }
}
