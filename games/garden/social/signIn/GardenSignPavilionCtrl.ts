import { Component } from '#engine/scene/Component';

/** The sign-in pavilion on the owner's map. It is not built yet. */
export class GardenSignPavilionCtrl extends Component {
  refresh(): void {}
}
