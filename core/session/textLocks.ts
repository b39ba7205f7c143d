// Several windows show the same unsent texts. A lock by the name of its place says which of them works on one.
import { unsentTexts } from './unsentTexts.ts';

/** Places that are written in this window. */
const held = new Set<string>();
/** Places whose text belongs to a form of this window. */
const claimed = new Set<string>();

/** Marks a text as written here until the server has it: other windows leave it alone as long as this one is open. */
export function holdText(place: string): void {
  if (held.has(place)) return;
  held.add(place);
  const sent = navigator.locks ? navigator.locks.request(place, () => whenSent(place)) : whenSent(place);
  void sent.then(() => held.delete(place));
}

/** Sends a text that no open window is writing; at once, or when that window is closed. */
export async function sendLeftText(place: string, send: () => Promise<void>): Promise<void> {
  if (held.has(place)) return;
  // Pages of a plain http address have no locks.
  if (navigator.locks) await navigator.locks.request(place, send);
  else await send();
}

/**
 * Claims a text for one form, until `release` is called. `isOurs` resolves to false while another form has it, in
 * this window or another one.
 */
export function claimText(place: string): { readonly isOurs: Promise<boolean>; readonly release: () => void } {
  if (claimed.has(place)) return { isOurs: Promise.resolve(false), release: () => undefined };
  claimed.add(place);
  let release = () => {};
  const released = new Promise<void>((resolve) => (release = resolve)).then(() => void claimed.delete(place));
  const isOurs = new Promise<boolean>((resolve) => {
    if (!navigator.locks) return resolve(true);
    void navigator.locks.request(place, { ifAvailable: true }, (lock) => {
      resolve(lock !== null);
      return lock && released;
    });
  });
  return { isOurs, release };
}

/** The places of the texts that some window is writing or has in a form. */
export async function textsInUse(): Promise<ReadonlySet<string | undefined>> {
  const locks = navigator.locks ? await navigator.locks.query() : {};
  return new Set(locks.held?.map(({ name }) => name));
}

function whenSent(place: string): Promise<void> {
  return new Promise((resolve) => {
    const check = () => {
      if (unsentTexts.now().has(place)) return;
      stop();
      resolve();
    };
    const stop = unsentTexts.subscribe(check);
    check();
  });
}
