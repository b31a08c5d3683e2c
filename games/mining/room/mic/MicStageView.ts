import { Component } from '#engine/scene/Component';

export class MicStageView extends Component {
  setPlaying(_playing: boolean): void {}
  setBigSeatsVisible(_visible: boolean): void {}
  setSideListVisible(_visible: boolean): void {}
}
