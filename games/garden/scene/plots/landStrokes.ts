import type { Node } from '#engine/scene/Node';
import { App } from '#framework/core/App';
import { looksLikeHttpUrl } from '#framework/core/helpers/webAddress';
import { showPicture } from '#framework/ui/pictures/showPicture';
import { Toast } from '#framework/ui/Toast';
import { GardenTimeUtil } from '#games/garden/data/model/GardenTimeUtil';
import {
  type GardenPlot,
  GardenPlotStatus,
  type SpeedupPropId,
} from '#games/garden/data/records/GardenTypes';
import { PlantService } from '#games/garden/data/services/PlantService';
import { ButlerService } from '#games/garden/social/butler/ButlerService';

export interface LandDragPlantPayload {
  flowerId: number;
  seedName: string;
  /** The flower's picture; may be empty. */
  iconUrl: string;
}

export interface LandDragSpeedPayload {
  propId: SpeedupPropId;
  propName: string;
  /** The name of the card's picture in the warehouse, for when the address gives none. */
  iconResource: string;
  iconUrl: string;
  /** How many cards the owner has. */
  remaining: number;
}

export interface LandDragPayloads {
  plant: LandDragPlantPayload;
  speed: LandDragSpeedPayload;
  harvest: object;
}

/** What one drag does. */
export interface LandStroke {
  /** Begins to act on a plot; false when the plot doesn't suit. */
  act(plot: GardenPlot, landId: number): boolean;
  drawCursor(cursor: Node): void;
  onEnd?(): void;
}

interface Means {
  harvestPlot(plot: GardenPlot): unknown;
  end(): void;
}

const HAND = 'daduzaru/platarea/garden_plot_harvest_icon_hand';

export const landStrokes: {
  [Mode in keyof LandDragPayloads]: (payload: LandDragPayloads[Mode], means: Means) => LandStroke;
} = {
  plant({ flowerId, seedName, iconUrl }) {
    const plantings: Promise<unknown>[] = [];
    return {
      act({ status }, landId) {
        if (status !== GardenPlotStatus.Purchased || flowerId <= 0) return false;
        plantings.push(PlantService.plant(landId, flowerId, seedName, { skipButlerUnlockGuide: true }));
        return true;
      },
      drawCursor: (cursor) => void showPicture(cursor, iconUrl, looksLikeHttpUrl(iconUrl) ? '' : HAND),
      // Once for the whole drag, whose answers may come after the finger has lifted.
      async onEnd() {
        if ((await Promise.all(plantings)).some(Boolean)) ButlerService.enqueueUnlockGuideAutoIfFirstPlant();
      },
    };
  },

  harvest: (_, { harvestPlot }) => ({
    act(plot) {
      if (plot.status !== GardenPlotStatus.CanHarvest) return false;
      void harvestPlot(plot);
      return true;
    },
    drawCursor: (cursor) => void showPicture(cursor, '', HAND),
  }),

  speed({ propId, propName, iconResource, iconUrl, remaining }, { end }) {
    let cardsLeft = remaining;
    const speedUp = async (landId: number) => {
      cardsLeft -= 1;
      const spedUp = await PlantService.useProp(landId, propId);
      if (!spedUp) {
        cardsLeft += 1;
        return;
      }
      cardsLeft = spedUp.remaining_prop_count ?? cardsLeft;
      if (cardsLeft > 0) return;
      // The text itself says that it is a card.
      const name = propName.replace(/(加速)?卡$/, '');
      Toast.showOnce(App.instance.i18nManager.t('daduzaru_speed_prop_used_up', { name }));
      end();
    };
    return {
      act({ status, matureAt = 0 }, landId) {
        const isGrowing = status === GardenPlotStatus.Planted && matureAt > GardenTimeUtil.now();
        if (!isGrowing || cardsLeft <= 0) return false;
        void speedUp(landId);
        return true;
      },
      drawCursor: (cursor) => void showPicture(cursor, iconUrl, `daduzaru/warehouse/${iconResource}`),
    };
  },
};
