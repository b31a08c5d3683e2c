import { Game } from '#engine/scene/Game';
import type { Node } from '#engine/scene/Node';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { write } from '#framework/ui/write';
import { MiningIntimacyDecor } from '#games/mining/room/MiningIntimacyDecor';
import type { PairRelation } from '#games/mining/room/mic/MicModel';
import { RELATION_ART } from '#games/mining/room/mic/seat/relationButton';

/** The decors are measured for cards 180 high; ours are 280 high, with their top edge at 170. */
const RATIO = 280 / 180;
const CARD_TOP = 170;

const KINDS: Partial<Record<number, { text: string; picture: string }>> = {
  1: { text: 'CP', picture: 'cp' },
  2: { text: '闺蜜', picture: 'guimi' },
  3: { text: '铁铁', picture: 'zabuzo' },
  4: { text: '知己', picture: 'zhiji' },
};
const OTHER_KIND = { text: '密友', picture: 'zabuzo' };

/** What shows that the two players belong together: a sofa or a frame behind their seats, and a sign between them. */
export class PairDecor {
  private _path = '';
  private _lineKey = '';
  private readonly _onArrival: () => void;

  /** `onArrival` is called when a decor that wasn't there yet has come. */
  constructor(onArrival: () => void) {
    this._onArrival = onArrival;
  }

  /** Null shows nothing. Gives whether a decor can be seen behind the seats. */
  show(stage: Node, relation: PairRelation | null, compact: boolean): boolean {
    const path = relation ? MiningIntimacyDecor.pathOf(relation, compact) : '';
    const { assets } = Game.running;
    const isSeen = path !== '' && assets.hasPixels([path]);
    setShown(stage, 'IntimacyDecor', isSeen);
    setShown(stage, 'RelationLine', relation !== null);
    const [decor, line] = [stage.child('IntimacyDecor'), stage.child('RelationLine')];
    if (decor && path && path !== this._path) {
      showDecor(decor, path, relation?.type === 'cp', compact);
      if (!isSeen) void assets.whenDrawable([path]).then(this._onArrival);
    }
    this._path = path;
    if (line && relation) this._showLine(line, relation);
    else this._lineKey = '';
    return isSeen;
  }

  private _showLine(line: Node, { type, kind, keepsakeImage, keepsakeOnlyForCp }: PairRelation): void {
    const { text, picture } = KINDS[kind ?? (type === 'cp' ? 1 : 3)] ?? OTHER_KIND;
    write(line, 'RelationText', text);
    setShown(line, 'RelationText', Boolean(keepsakeImage) && !keepsakeOnlyForCp);
    const source = keepsakeImage || `${RELATION_ART}/friend_live_intimacy_${picture}`;
    if (source === this._lineKey) return;
    this._lineKey = source;
    void setPicture(line, source, { meanwhile: null, inside: keepsakeImage ? [96, 124] : [168, 140] });
  }
}

/** A sofa keeps its proportions; a frame has its measures. */
function showDecor(decor: Node, path: string, isSofa: boolean, compact: boolean): void {
  void setPicture(decor, path, { meanwhile: null, inside: [720, Number.POSITIVE_INFINITY] });
  if (!isSofa) decor.setSize(688, (compact ? 160 : 200) * RATIO);
  const above = isSofa ? (compact ? 24 : 27) : compact ? 16 : 17;
  decor.y = CARD_TOP + above * RATIO - decor.height / 2;
}
