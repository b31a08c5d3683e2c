/**
 * Lets one run at a time do the work for all who ask meanwhile: calls with the same key join the run in
 * flight and get its result. The next call after its end starts anew.
 */
export function singleFlight<T, Key = void>(run: (key: Key) => Promise<T>): (key: Key) => Promise<T> {
  const flights = new Map<Key, Promise<T>>();
  return (key) => {
    let flight = flights.get(key);
    if (!flight) {
      flight = run(key).finally(() => flights.delete(key));
      flights.set(key, flight);
    }
    return flight;
  };
}
