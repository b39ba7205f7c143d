import { sameId } from '../lib/sameId.ts';
import type { Timer } from '../records/timer.ts';
import type { AppStore } from './createAppStore.ts';

const deleted = new Set<string>();

/** Takes a deleted timer out of the state. */
export function dropTimer(store: Pick<AppStore, 'setItemFn'>, id: Timer['id']): void {
  deleted.add(String(id));
  store.setItemFn('timers', (timers) => timers.filter((timer) => !sameId(timer.id, id)));
}

/** Takes over a timer that the server pushed. One on its way while the timer was deleted here doesn't bring it back. */
export function takePushedTimer(store: Pick<AppStore, 'updateItem'>, timer: Timer): void {
  if (!deleted.has(String(timer.id))) store.updateItem('timers', timer);
}
