/** Has the butler harvest ripe plots while the owner looks on. It harvests nothing yet. */
export class ButlerRealtimeHarvester {
  static start(): void {}

  static stop(): void {}

  static onLandMature(_landId: number): void {}
}
