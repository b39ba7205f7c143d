/*
 * Works out the name that a list shows for a chat. A display name wins for every kind; after it,
 * each kind has its own order of sources and a fixed last resort, so the result is never empty.
 * Titles and display names pass through `given` first, and `period` turns the dates of an invoice
 * into months.
 */
import { readDay } from '#core/lib/time.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';

/** The name of a chat in the lists. */
export function chatTitle(entry: ChatEntry): string {
  const { chat_type, participants = [], project_name } = entry;
  const title = given(entry.title);
  const shown = given(entry.display_name);
  if (shown) return shown;
  switch (chat_type) {
    case 'direct':
      // Once there is a participant the title is out of play, even if that person has no name.
      return participants.length > 0 ? participants[0]!.name || 'Chat' : title || 'Untitled';
    case 'group':
      return (
        title ||
        participants
          .map(({ name }) => firstWord(name))
          .filter(Boolean)
          .join(', ') ||
        'Group Chat'
      );
    case 'project':
      return project_name || title || 'Project Chat';
    case 'invoice':
      return [entry.client_name, period(entry)].filter(Boolean).join(' · ') || `#${entry.invoice_number ?? ''}`;
    case 'timer':
      return [entry.owner_name, title === 'Timer' ? '' : title].filter(Boolean).join(' · ') || 'Timer';
    default:
      return title || 'Untitled';
  }
}

/**
 * `split` gives at least one piece, so the `!` holds. A blank name gives "", which the group title
 * filters out.
 */
export const firstWord = (name: string) => name.trim().split(/\s+/)[0]!;

/** The server writes "null" for some names that nobody gave. */
const given = (text: string | null | undefined) => (text && text !== 'null' ? text : '');

/** "Jan - Mar 2026": the months that an invoice covers. */
function period({ start_date, end_date }: ChatEntry): string {
  const start = readDay(start_date);
  const end = readDay(end_date);
  if (!start) return '';
  const last = end?.format('MMM YYYY');
  const first = start.format('MMM YYYY');
  if (!last || last === first) return first;
  // The first year is dropped only if both dates share it; otherwise "Dec 2025 - Jan 2026".
  return `${start.isSame(end, 'year') ? start.format('MMM') : first} - ${last}`;
}
