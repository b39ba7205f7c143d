import { exactAmounts } from '../lib/exactAmounts.ts';
import type { AppStore } from '../store/createAppStore.ts';
import type { ChatEvent } from './events.ts';
import type { Notice } from './notices.ts';
import type { Person } from './person.ts';

/** Applies an event to the state. May answer what the person is to be told. */
export type EventHandler = (store: AppStore, event: ChatEvent, me: Person) => Notice | undefined | void;

/** By `item_type`. */
export type EventHandlers = Readonly<Record<string, EventHandler>>;

/** Reads a field that holds a record as JSON text. Throws when there is none, so read before changing anything. */
export function readRecord<Kind extends object>(text: string | undefined): Kind {
  const record: unknown = JSON.parse(text ?? '');
  if (typeof record !== 'object' || record === null) throw new TypeError('The field holds no record');
  return exactAmounts(record) as Kind;
}
