/** The kinds of the older screens. Each has a layer and a stack of its own. */
export enum UIType {
  FULLSCREEN = 'FULLSCREEN',
  HALFSCREEN = 'HALFSCREEN',
  POPUP = 'POPUP',
  PERMANENT = 'PERMANENT',
}
