import { type Call, found } from '../../call.ts';
import type { MessageRow } from './chatRecords.ts';
import { messageRecord } from './messages.ts';

type Reader = Pick<Call, 'records' | 'me'>;

/** The newest of some messages, which come oldest first, as answers carry them. */
export function newestPage(messages: readonly MessageRow[], size: number, reader: Reader) {
  return pageFrom(Math.max(0, messages.length - size), messages, reader);
}

/**
 * The same for a chat whose pages go on from a message by its `created_at`. That counts whole seconds, so no page begins
 * within one: what it left out of that second would never come.
 */
export function pageOfWholeSeconds(messages: readonly MessageRow[], size: number, reader: Reader) {
  const second = ({ timestamp }: MessageRow) => Math.floor(timestamp / 1000);
  const first = messages.at(-size);
  return pageFrom(first ? messages.findIndex((row) => second(row) === second(first)) : 0, messages, reader);
}

/** What was said before a message that a page names by its id. */
export function messagesBefore(id: unknown, messages: readonly MessageRow[]): readonly MessageRow[] {
  const place = messages.findIndex((row) => row.id === id);
  found(messages[place], 'Message');
  return messages.slice(0, place);
}

function pageFrom(start: number, messages: readonly MessageRow[], reader: Reader) {
  return { messages: messages.slice(start).map((row) => messageRecord(row, reader)), has_older: start > 0 };
}
