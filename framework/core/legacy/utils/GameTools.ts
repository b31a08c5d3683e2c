export const GameTools = {
  /** A name's first characters, with "..." after them if it has more. Never cuts through a surrogate pair. */
  subName(name: string, maxLength = 6): string {
    const characters = [...name];
    return characters.length > maxLength ? `${characters.slice(0, maxLength).join('')}...` : name;
  },
};
