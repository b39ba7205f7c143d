import { unsentTexts } from './unsentTexts.ts';

/** Places that are written in this window. */
const held = new Set<string>();

/** Marks an unsent text as written here until the server has it: other windows leave it alone as long as this one is open. */
export function holdText(place: string): void {
  if (held.has(place)) return;
  held.add(place);
  void navigator.locks?.request(place, () => whenSent(place)).then(() => held.delete(place));
}

/** Sends a text that no open window is writing; at once, or when that window is closed. */
export async function sendLeftText(place: string, send: () => Promise<void>): Promise<void> {
  if (held.has(place)) return;
  // Pages of a plain http address have no locks.
  if (navigator.locks) await navigator.locks.request(place, send);
  else await send();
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
