/** A console line for finding out why a guest button shows or doesn't. It is printed only when it has changed. */
export function guestEntryLog(subject: string): (facts: object) => void {
  let last = '';
  return (facts) => {
    const line = JSON.stringify(facts);
    if (line !== last) console.log(`[MiningGuestEntry] ${subject}`, line);
    last = line;
  };
}
