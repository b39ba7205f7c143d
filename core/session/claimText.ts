const claimed = new Set<string>();

/**
 * Claims an unsent text for one form, until `release` is called. `isOurs` resolves to false while another form has it, in
 * this window or another one.
 */
export function claimText(place: string): { readonly isOurs: Promise<boolean>; readonly release: () => void } {
  if (claimed.has(place)) return { isOurs: Promise.resolve(false), release: () => undefined };
  claimed.add(place);
  let release = () => {};
  const released = new Promise<void>((resolve) => (release = resolve)).then(() => void claimed.delete(place));
  const isOurs = new Promise<boolean>((resolve) => {
    if (!navigator.locks) return resolve(true); // pages of a plain http address have none
    void navigator.locks.request(place, { ifAvailable: true }, (lock) => {
      resolve(lock !== null);
      return lock && released;
    });
  });
  return { isOurs, release };
}
