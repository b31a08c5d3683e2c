import { Component } from '#engine/scene/Component';

/** The mic pavilion on the owner's map. It is not built yet. */
export class GardenMicPavilionCtrl extends Component {
  refresh(): void {}
}
