import { maskCredentials } from '#framework/core/helpers/maskCredentials';
import {
  asRecord,
  firstOf,
  isRecord,
  listOf,
  numberOf,
  recordOf,
  textOf,
} from '#framework/core/helpers/record';
import { DaDuzaruAPI } from '#games/garden/data/calls/DaDuzaruAPI';
import { gardenGet } from '#games/garden/data/calls/GardenApiWrap';

/** The tier at which 1.88 yuan are paid out. */
export const GARDEN_RED_PACKET_STAGE_188 = 1;

export interface GardenRedPacketCashStage {
  stage_id: number;
  money_value: number;
  /** How often it can still be claimed; negative for no limit. */
  limit_times: number;
}

/** The amounts are in the server's own unit. */
export interface GardenRedPacketPreview {
  red_packet: number;
  cash_stage: GardenRedPacketCashStage[];
}

/** Tells what the member could have paid out now. */
export class RedPacketPreviewService {
  /** Null, without a toast, when the server doesn't tell. */
  static async fetchPreview(): Promise<GardenRedPacketPreview | null> {
    const answer = asRecord(await gardenGet(DaDuzaruAPI.GARDEN_RED_PACKETS_PREVIEW));
    const data = recordOf(answer, 'data');
    const hasPreview = Array.isArray(data.cash_stage) || firstOf(data, 'red_packet') !== undefined;
    if (!hasPreview || Number(answer.code ?? 0) !== 0) {
      const failure = { code: answer.code, error: textOf(answer, 'error', 'msg'), keys: Object.keys(answer) };
      console.warn('[RedPacketPreviewService] preview failed:', maskCredentials(failure));
      return null;
    }
    return {
      red_packet: numberOf(data, 'red_packet'),
      cash_stage: listOf(data, 'cash_stage')
        .filter(isRecord)
        .map((stage) => ({
          stage_id: numberOf(stage, 'stage_id'),
          money_value: numberOf(stage, 'money_value'),
          limit_times: numberOf(stage, 'limit_times'),
        })),
    };
  }

  static findStage188(preview: GardenRedPacketPreview | null): GardenRedPacketCashStage | undefined {
    return preview?.cash_stage.find(({ stage_id }) => stage_id === GARDEN_RED_PACKET_STAGE_188);
  }

  static canClaim188(preview: GardenRedPacketPreview | null): boolean {
    const stage = RedPacketPreviewService.findStage188(preview);
    if (!preview || !stage) return false;
    return preview.red_packet >= stage.money_value && stage.limit_times !== 0;
  }
}
