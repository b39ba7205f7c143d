import { registerPersonalState } from '../session/personalState.ts';
import type { AppStore } from './createAppStore.ts';

type Fill = (store: AppStore) => void;

let fills: readonly Fill[] = [];
let isBegun = false;

registerPersonalState(() => void (fills = []));

/** Has the state begin with what was loaded before the client is first drawn. Says whether that was in time. */
export function beginWith(fill: Fill): boolean {
  if (!isBegun) fills = [...fills, fill];
  return !isBegun;
}

export function fillAtStart(store: AppStore): AppStore {
  isBegun = true;
  for (const fill of fills) fill(store);
  return store;
}
