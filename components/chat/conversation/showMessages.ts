import type { ShownMessage } from '../chatRoom.ts';
import { type HeldMessages, inOrder } from './heldMessages.ts';

type Shown = ReadonlyMap<string, readonly ShownMessage[]>;

/** What is held with what is not sent yet, each in its place. A room that shows the same as before keeps its list. */
export function showMessages(before: Shown, held: HeldMessages, unsent: Shown): Shown {
  const shown = new Map<string, readonly ShownMessage[]>(held);
  for (const [room, more] of unsent) {
    const list = inOrder([...(held.get(room) ?? []), ...more]);
    const known = before.get(room);
    const isSame = known?.length === list.length && list.every((message, at) => message === known[at]);
    shown.set(room, isSame ? known : list);
  }
  const isSame = shown.size === before.size && [...shown].every(([room, list]) => list === before.get(room));
  return isSame ? before : shown;
}
