/** How much of the room the bottom sheet covers. */
export const LayoutMode = { Full: 'full', Half: 'half', Mini: 'mini' } as const;
export type LayoutMode = (typeof LayoutMode)[keyof typeof LayoutMode];

/** What the sheet shows: the family's chat or the fish panel. */
export const SheetContentTab = { Family: 'family', Fish: 'fish' } as const;
export type SheetContentTab = (typeof SheetContentTab)[keyof typeof SheetContentTab];
