import { Game } from './Game';

/** State of static code that belongs to the running game: each game starts with a fresh one. */
export function perGame<T extends object>(make: () => T): () => T {
  const states = new WeakMap<Game, T>();
  return () => {
    const game = Game.running;
    let state = states.get(game);
    if (!state) {
      state = make();
      states.set(game, state);
    }
    return state;
  };
}
