import { readFrom } from '../api/readAnswer.ts';
import type { Reader } from '../records/record.ts';
import type { AppStore } from '../store/createAppStore.ts';
import type { ChatEvent } from './events.ts';
import type { Notice } from './notices.ts';
import type { Person } from './person.ts';

/** Applies an event to the state. May answer what the person is to be told. */
export type EventHandler = (store: AppStore, event: ChatEvent, me: Person) => Notice | undefined | void;

/** By `item_type`. */
export type EventHandlers = Readonly<Record<string, EventHandler>>;

/** Reads a field that holds a record as JSON text. Throws when there is none, so read before changing anything. */
export function readRecord<Kind extends object>(
  reader: Reader<Kind>,
  event: ChatEvent,
  text: string | undefined,
): Kind {
  const record = readFrom(event.item_type, reader, JSON.parse(text ?? ''));
  if (!record) throw new TypeError('The field holds no such record');
  return record;
}
