/** Where screens stand; a higher layer draws above a lower one. */
export const UILayer = {
  Scene: 0,
  FullScreen: 100,
  Popup: 200,
  Dialog: 300,
  Toast: 400,
  Guide: 500,
} as const;
export type UILayer = (typeof UILayer)[keyof typeof UILayer];

export function getLayerName(layer: number): string {
  return Object.entries(UILayer).find(([, value]) => value === layer)?.[0] ?? 'Unknown';
}
