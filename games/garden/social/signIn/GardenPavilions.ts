import { Component } from '#engine/scene/Component';
import { gardenPart } from '#games/garden/scene/gardenPart';
import { GardenMicPavilionCtrl } from './GardenMicPavilionCtrl';
import { GardenSignPavilionCtrl } from './GardenSignPavilionCtrl';
import { SignMicService } from './SignMicService';

/** The scene's two pavilions: one for signing in, one for the mic reward. */
export class GardenPavilions extends Component {
  /** Loads their activity, and puts them on the map if they aren't there yet. They follow the model by themselves. */
  async load(): Promise<void> {
    await SignMicService.loadInfo();
    const map = this.node.child('MapView/Content');
    await Promise.all([
      gardenPart(this, map, 'SignPavilion', GardenSignPavilionCtrl),
      gardenPart(this, map, 'MicPavilion', GardenMicPavilionCtrl),
    ]);
  }
}
