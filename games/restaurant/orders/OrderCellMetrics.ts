/** The order card and its grid; places are offsets from the card's centre. */
export const OrderCellMetrics = {
  width: 200,
  height: 238,
  gapX: 16,
  gapY: 16,
  cols: 3,
  padX: 20,
  doubleBadge: 60,
  doubleBadgeX: 70,
  doubleBadgeY: 22,
  doubleBadgeRotZ: 18,
  tagMysteryW: 122,
  tagMysteryH: 32,
  tagMysteryX: -39,
  tagMysteryY: 101,
  tagNormalW: 72,
  tagNormalH: 32,
  tagNormalX: -52,
  tagNormalY: 100,
  cookSize: 48,
  cookX: 74,
  cookY: 93,
  claimAvatar: 48,
  claimAvatarBorder: 3,
  claimAvatarX: -72,
  claimAvatarY: 92,
  stockEnoughW: 100,
  stockEnoughH: 32,
  stockEnoughX: -38,
  stockEnoughY: 3,
  get rowHeight() {
    return this.height + this.gapY;
  },
  get gridWidth() {
    return this.cols * this.width + (this.cols - 1) * this.gapX;
  },
};
