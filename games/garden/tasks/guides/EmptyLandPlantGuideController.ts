/** Points at an empty plot. It does nothing yet. */
export class EmptyLandPlantGuideController {
  static tryShowOnGardenTabVisible(_reason: string): void {}
}
