import { clickNearestButton } from '#games/garden/tasks/guides/clickNearestButton';
import type { GuideHighlightStyle, GuideStep } from '#games/garden/tasks/guides/GuideStep';
import { GUIDE_DIM, HAND_SWING } from '#games/garden/tasks/guides/guideStyles';
import { DaDuzaruNewbieGuideStorage } from './DaDuzaruNewbieGuideStorage';
import {
  DaDuzaruNewbieGuideSkinPaths,
  DaDuzaruNewbieGuideTargetKeys,
  type NewbieStepId,
} from './DaDuzaruNewbieGuideTypes';

const lit = (highlight: GuideHighlightStyle): Partial<GuideStep> => ({
  style: { highlight: { dimColor: GUIDE_DIM, ...highlight }, gesture: { animation: HAND_SWING } },
});

/** A popup dims the garden itself; its button only gets the hand. */
const popupButton: Partial<GuideStep> = {
  style: {
    highlight: { shape: 'none' },
    gesture: {
      autoAlignToTarget: true,
      anchor: 'center',
      offset: { x: 10, y: 0 },
      verticalAlign: 'targetTopToGestureTop',
      animation: HAND_SWING,
    },
  },
};

const anywhere: Partial<GuideStep> = {
  ...popupButton,
  advanceOn: 'anyClick',
  onAnyClick: clickNearestButton,
};

const LOOKS: Record<NewbieStepId, Partial<GuideStep>> = {
  newbie_gift_accept: anywhere,
  land_click: lit({
    shape: 'parallelogram',
    padding: 24,
    softEdge: { width: 30, steps: 16 },
    unionTargetKeys: ['daduzaru.land.0', 'daduzaru.land.1', 'daduzaru.land.2', 'daduzaru.land.3'],
    unionMode: 'diamondHull',
  }),
  seed_select: lit({ shape: 'roundedRect', padding: 12 }),
  task1_claim: lit({
    shape: 'roundedRect',
    padding: { left: -28, right: 0, top: 0, bottom: 0 },
    cornerRadius: 52,
    unionTargetKeys: ['hud.task.entry'],
  }),
  flower_coin_reward_accept: anywhere,
  planted_flower_click: lit({ shape: 'circle', padding: 18 }),
  use_speed_card: lit({
    shape: 'roundedRect',
    padding: { left: 22, right: 22, top: 10, bottom: 10 },
    cornerRadius: 30,
  }),
  harvest_flower: lit({ shape: 'circle', padding: 48, softEdge: { width: 36, steps: 24 } }),
  build_entry: {
    style: {
      highlight: { shape: 'roundedRect', padding: -4, dimColor: GUIDE_DIM },
      gesture: { animation: { type: 'moveDiagonalLoop', direction: 'leftBottomToRightTop' } },
    },
  },
  first_buildable_card: lit({ shape: 'circle', padding: 16, softEdge: { width: 28, steps: 18 } }),
  build_confirm: popupButton,
  build_success_confirm: popupButton,
  level_up_confirm: popupButton,
  growth_direction_confirm: {
    ...popupButton,
    passThroughTargetKeys: [1, 2, 3].map((direction) => `popup.growthDirection.option.${direction}` as const),
  },
  growth_direction_info_confirm: popupButton,
  enter_garden: lit({ shape: 'fullScreen' }),
};

/** A step of the first-generation guide: it points at a button and clicks it. */
export const newbieStep = (id: NewbieStepId): GuideStep => ({
  id,
  targetKey: DaDuzaruNewbieGuideTargetKeys[id],
  skinPrefabPath: DaDuzaruNewbieGuideSkinPaths[id],
  onShow: () => DaDuzaruNewbieGuideStorage.add(id),
  onTargetClick: clickNearestButton,
  ...LOOKS[id],
});
