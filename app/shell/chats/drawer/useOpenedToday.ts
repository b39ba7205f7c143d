/*
 * Records when each chat was first opened today and gives the keys of those chats. The open view
 * and the selected direct chat are read from the store, and a key not yet known gets the present
 * time. Openings from before midnight are filtered out, and what remains is written to browser
 * storage.
 */
import { useEffect, useMemo, useState } from 'react';
import { chatKey } from '#components/chat/list/chatKey.ts';
import { present } from '#core/lib/clock.ts';
import { parseRecord } from '#core/lib/parseRecord.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import { readDay } from '#core/lib/time.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useToday } from '#ui/hooks/useToday.ts';

const STORED_AS = 'chatDrawerOpenedToday';

/** When each chat was first opened, in milliseconds since 1970, by its key. */
type Openings = Readonly<Record<string, number>>;

/** The chats that the person has opened since midnight, by `chatKey`. */
export function useOpenedToday(): ReadonlySet<string> {
  const view = useSelect('currentView', (open) => open && chatKey(open.type, open.id));
  const direct = useSelect('selectedDirectChatId', (id) => id && chatKey('direct', id));
  const [stored, setStored] = useState(readOpenings);
  const today = useToday();
  // When `today` changes, older openings drop out. A chat still open then is missing from the
  // record and is added again with a new time.
  const openings = useMemo(() => openedOn(today, stored), [today, stored]);
  // Leaving out known keys keeps their first time and also ends the rendering: after `setStored`
  // the next pass finds nothing to add.
  const opened = [view, direct].filter((key) => key !== undefined && !(key in openings));
  if (opened.length > 0) {
    // Set while rendering, so React renders again at once with the new key included. Starting from
    // `openings` rather than `stored` lets outdated entries go.
    setStored({ ...openings, ...Object.fromEntries(opened.map((key) => [key, present()])) });
  }
  useEffect(() => writeStored(STORED_AS, JSON.stringify(openings)), [openings]);
  return useMemo(() => new Set(Object.keys(openings)), [openings]);
}

const readOpenings = () => (parseRecord<Openings>(readStored(STORED_AS) ?? '') ?? {}) as Openings;

function openedOn(today: string, openings: Openings): Openings {
  // An opening at midnight exactly still counts. Stored values that aren't numbers become NaN,
  // fail the comparison and drop out.
  const midnight = readDay(today)!.valueOf();
  return Object.fromEntries(Object.entries(openings).filter(([, time]) => Number(time) >= midnight)) as Openings;
}
