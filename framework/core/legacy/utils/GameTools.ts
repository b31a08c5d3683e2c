/*
 * Cuts names through `shortened`, with six as the default length.
 */
import { shortened } from '#framework/core/helpers/format';

export const GameTools = {
  subName: (name: string, maxLength = 6): string => shortened(name, maxLength, '...'),
};
