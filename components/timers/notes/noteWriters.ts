import { unsentTexts } from '#core/session/unsentTexts.ts';

/** Notes that are written in this window. */
const held = new Set<string>();

/** Marks a note as written here until it is saved: other windows leave it alone as long as this one is open. */
export function holdNote(place: string): void {
  if (held.has(place)) return;
  held.add(place);
  void navigator.locks?.request(place, () => whenSaved(place)).then(() => held.delete(place));
}

/** Saves a note that no open window is writing; at once, or when that window is closed. */
export async function saveLeftNote(place: string, save: () => Promise<void>): Promise<void> {
  if (held.has(place)) return;
  // Pages of a plain http address have no locks.
  if (navigator.locks) await navigator.locks.request(place, save);
  else await save();
}

function whenSaved(place: string): Promise<void> {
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
