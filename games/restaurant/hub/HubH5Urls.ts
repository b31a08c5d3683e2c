import { GFM } from '#framework/core/GFM';

const PAGES = '/webview/page/social/view/varno';

/** The web pages that the host opens for the restaurant. */
export const HubH5Urls = {
  get h5Host(): string {
    return (GFM.TEST ? import.meta.env.VITE_TEST_H5 : import.meta.env.VITE_PRODUCTION_H5) ?? '';
  },
  get rules(): string {
    return `${this.h5Host}${PAGES}/brasquel/rule/index.html`;
  },
  get rankCenter(): string {
    return `${this.h5Host}${PAGES}/rank_center/index.html`;
  },
  /** Tab 1 ranks the families, tab 2 the members. */
  dayRank(tab: 1 | 2): string {
    return `${this.h5Host}${PAGES}/brasquel/rank/index.html?tab=${tab}`;
  },
};
