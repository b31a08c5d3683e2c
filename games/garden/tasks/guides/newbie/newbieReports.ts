/*
 * Reports the guide's events in two ways: readable lines for the console, and bare step numbers
 * for the analytics under one key.
 */
import type { Fields } from '#framework/core/helpers/record';
import { GardenDataStatics } from '#games/garden/data/calls/GardenDataStatics';
import {
  DaDuzaruNewbieGuideV2Steps,
  GUIDE_V2_TRACK_KEY,
  type GuideV2StepId,
  type GuideV2TrackStep,
} from './DaDuzaruNewbieGuideV2Types';

/** What the newbie guide tells the console and the analytics. */

const DESCRIPTIONS: Record<GuideV2StepId, { title: string; target: string }> = {
  plant_seed: { title: '选择花种种植', target: '首块空地 + 引导专用选花条' },
  harvest_flower: { title: '收获成熟鲜花', target: '地图上可收获鲜花' },
  fountain_build: { title: '建造喷泉领红包', target: '喷泉建造弹窗确认按钮' },
  withdraw_entry: { title: '去提现', target: '顶部提现按钮' },
};

export function log(event: string, record: Fields & { stepId?: GuideV2StepId } = {}): void {
  const { stepId } = record;
  const about = stepId && DESCRIPTIONS[stepId];
  // Steps count from 1 here: harvest_flower adds "：2. 收获成熟鲜花", and an event without a stepId adds
  // nothing.
  const step = about ? `：${DaDuzaruNewbieGuideV2Steps.indexOf(stepId) + 1}. ${about.title}` : '';
  // Spread last, so the description's title and target win over fields of the same name.
  console.log(`[NewbieGuideV2] ${event}${step}`, { ...record, ...about });
}

export function track(step: GuideV2TrackStep): void {
  GardenDataStatics.track(GUIDE_V2_TRACK_KEY, { step });
}
