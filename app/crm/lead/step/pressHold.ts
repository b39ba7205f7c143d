import { useSyncExternalStore } from 'react';

/** The second press of a double one comes no later. */
const DOUBLE_PRESS_MS = 500;

const readers = new Set<() => void>();
let holds = 0;

function change(by: number): void {
  holds += by;
  for (const read of readers) read();
}

function subscribe(reader: () => void): () => void {
  readers.add(reader);
  return () => void readers.delete(reader);
}

/** Keeps presses from all steps while `changing` brings up another one in the place of the last, and a moment longer. */
export async function holdPresses(changing: Promise<unknown>): Promise<void> {
  change(1);
  try {
    await changing;
  } finally {
    setTimeout(() => change(-1), DOUBLE_PRESS_MS);
  }
}

export const useArePressesHeld = (): boolean => useSyncExternalStore(subscribe, () => holds > 0);
