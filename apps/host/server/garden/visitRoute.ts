/** A page of the stand-in host: it opens the game anew, in the garden of a friend who has flowers to pluck. */
export const VISIT_ROUTE = 'stand-in:///garden/visit';
