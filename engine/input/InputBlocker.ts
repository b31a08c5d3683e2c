import { Component } from '#engine/scene/Component';

/** Keeps touches inside its node's box from whatever lies below. */
export class InputBlocker extends Component {}
