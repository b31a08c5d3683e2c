/*
 * Draws a title, a row of step icons and a filled track from a small set of values. Opening, later
 * updates and count changes all go through applyData, which merges the given values into the
 * remembered ones and redraws everything. Steps, count and title mode are remembered; a custom
 * title and an explicit active step hold for one call only. The bar also places itself anew
 * whenever the screen is resized.
 */
import { Game } from '#engine/scene/Game';
import { Label } from '#engine/view/Label';
import { App } from '#framework/core/App';
import { clamp } from '#framework/core/helpers/numbers';
import { BaseUI } from '#framework/ui/BaseUI';
import { setPicture } from '#framework/ui/pictures/setPicture';
import { setShown } from '#framework/ui/setShown';
import { UILayer } from '#framework/ui/UILayer';
import { write } from '#framework/ui/write';
import {
  DaDuzaruNewbieGuideV2I18nKeys,
  DaDuzaruNewbieGuideV2ProgressNodes,
  NEWBIE_RED_PACKET_PROGRESS_BAR_PREFAB,
} from '#games/garden/tasks/guides/newbie/DaDuzaruNewbieGuideV2Types';

export interface NewbieProgressStep {
  id: string;
  nameKey?: string;
  /** Where there is no text for the key. */
  name?: string;
  iconActivePath: string;
  iconGreyPath: string;
}

/** What is left out stays as it was, except `activeIndex`, which then follows the count, and `titleText`. */
export interface NewbieProgressBarData {
  steps?: readonly NewbieProgressStep[];
  completedCount?: number;
  activeIndex?: number;
  titleMode?: 'with188' | 'generic';
  titleText?: string;
  showFinalRewardIcon?: boolean;
}

export const TRACK_WIDTH = 432;
/**
 * Matched to the steps by position, not by id: the first step is drawn into StepPlant whatever it
 * is called.
 */
export const STEP_NODES = ['StepPlant', 'StepHarvest', 'StepBuild'];
export const LIT_COLOR = '#915418';
const UNLIT_COLOR = '#999999';

export const DEFAULT_STEPS: readonly NewbieProgressStep[] = DaDuzaruNewbieGuideV2ProgressNodes.map((id) => ({
  id,
  nameKey: `daduzaru_guide_v2_progress_step_${id}`,
  iconActivePath: `daduzaru/guide_v2/guide_v2_progress_icon_${id}_active`,
  iconGreyPath: `daduzaru/guide_v2/guide_v2_progress_icon_${id}_grey`,
}));

/** Shows how far a newcomer is on the way to the first red packet. */
export class NewbieRedPacketProgressBar extends BaseUI {
  override layer: UILayer = UILayer.Guide;
  override prefabPath = NEWBIE_RED_PACKET_PROGRESS_BAR_PREFAB;

  private _steps = DEFAULT_STEPS;
  private _completedCount = 0;
  private _titleMode: NewbieProgressBarData['titleMode'] = 'with188';

  override onOpen(data: NewbieProgressBarData = {}): void {
    super.onOpen(data);
    this.applyData(data);
    this._pin();
    this.listen(Game.running.screen, 'resize', this._pin);
  }

  applyData({
    steps,
    completedCount,
    activeIndex,
    titleMode,
    titleText,
    showFinalRewardIcon,
  }: NewbieProgressBarData): void {
    // An empty list is ignored, so there is at least one step to draw and `last` never falls below
    // 0.
    if (steps?.length) this._steps = steps;
    this._completedCount = Math.max(0, completedCount ?? this._completedCount);
    this._titleMode = titleMode ?? this._titleMode;
    // The icon's state isn't remembered in a field; left out, the node simply stays as it is.
    if (showFinalRewardIcon !== undefined) setShown(this.node, 'RedPacketIcon', showFinalRewardIcon);
    const last = this._steps.length - 1;
    this._drawTitle(titleText);
    // With nothing else given, the active step is the one after those done: a count of 1 marks
    // index 1. A count of 3 is held at index 2, the last of three.
    this._drawSteps(clamp(activeIndex ?? this._completedCount, 0, last));
    // The fill is measured in gaps between steps, and three steps have two. One step done gives
    // 432 × 1/2 = 216, two give the full 432, and a third adds nothing. The inner maximum avoids
    // dividing by zero with a single step.
    this.node.child('Track/TrackFill')!.width =
      TRACK_WIDTH * Math.min(1, this._completedCount / Math.max(1, last));
  }

  setCompletedCount(completedCount: number): void {
    // Passing only the count drops a custom title given earlier, and the title mode decides again.
    this.applyData({ completedCount });
  }

  bringToFront(): void {
    this.node.toFront();
  }

  private _drawTitle(titleText = ''): void {
    // A custom title beats the mode. The highlight and the label's shift to the left belong to the
    // 188 title alone.
    const isWith188 = !titleText && this._titleMode === 'with188';
    const plain = titleText || App.instance.i18nManager.t(DaDuzaruNewbieGuideV2I18nKeys.progressGeneric);
    write(this.node, 'TitleLabel', isWith188 ? '3步提现' : plain);
    this.node.child('TitleRow/TitleLabel')!.x = isWith188 ? -72 : 0;
    setShown(this.node, 'TitleHighlight', isWith188);
  }

  private _drawSteps(activeIndex: number): void {
    const texts = App.instance.i18nManager;
    for (const [index, { id, nameKey = '', name, iconActivePath, iconGreyPath }] of this._steps.entries()) {
      const node = this.node.child(`StepsRoot/${STEP_NODES[index]}`);
      // Steps beyond the three named nodes have no place in the prefab and are skipped.
      if (!node) continue;
      const isDone = index < this._completedCount;
      // Done steps and the active one share the lit look; only the badge tells them apart.
      const isLit = isDone || index === activeIndex;
      void setPicture(node.child('Icon'), isLit ? iconActivePath : iconGreyPath);
      setShown(node, 'DoneBadge', isDone);
      node
        .child('NameLabel')
        ?.getComponent(Label)
        ?.set({
          text: texts.hasKey(nameKey) ? texts.t(nameKey) : name || id,
          color: isLit ? LIT_COLOR : UNLIT_COLOR,
        });
    }
  }

  private _pin(): void {
    const { width, height } = Game.running.screen;
    // The margin is 15% of the height, but at least 120, which applies up to a height of 800. On a
    // screen 1000 high, a bar 100 high is set at 1000 - 150 - 50 = 800.
    this.node.setWorldPosition(width / 2, height - Math.max(120, 0.15 * height) - this.node.height / 2);
  }
}
