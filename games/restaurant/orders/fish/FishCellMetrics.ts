/** The fish card and its grid. */
export const FishCellMetrics = {
  width: 200,
  height: 286,
  gapX: 32,
  gapY: 32,
  cols: 3,
  get rowHeight() {
    return this.height + this.gapY;
  },
  get gridWidth() {
    return this.cols * this.width + (this.cols - 1) * this.gapX;
  },
};
