import { present } from '#core/lib/clock.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { chatTime } from './chatTime.ts';

/** Milliseconds. */
const WEEK = 7 * 86_400_000;

/** What is new or unread, and the open chat; with fewer than `minimum` of them, the next ones of the list too. */
export function limitToRecent(
  entries: readonly ChatEntry[],
  isOpen: (entry: ChatEntry) => boolean,
  minimum = 3,
): readonly ChatEntry[] {
  const weekAgo = present() - WEEK;
  const isRecent = (entry: ChatEntry) =>
    (entry.num_unread_messages ?? 0) > 0 || isOpen(entry) || (chatTime(entry) ?? Infinity) > weekAgo;
  const recent = new Set(entries.filter(isRecent));
  for (const entry of entries) {
    if (recent.size >= minimum) break;
    recent.add(entry);
  }
  return entries.filter((entry) => recent.has(entry));
}
