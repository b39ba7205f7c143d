import { useEffect, useMemo, useState } from 'react';
import { chatKey } from '#components/chat/list/chatKey.ts';
import { present } from '#core/lib/clock.ts';
import { parseRecord } from '#core/lib/parseRecord.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import { now } from '#core/lib/time.ts';
import { useSelect } from '#core/store/useAppContext.ts';

const STORED_AS = 'chatDrawerOpenedToday';

/** When each chat was first opened, in milliseconds since 1970, by its key. */
type Openings = Readonly<Record<string, number>>;

/** The chats that the person has opened since midnight, by `chatKey`. */
export function useOpenedToday(): ReadonlySet<string> {
  const view = useSelect('currentView', (open) => open && chatKey(open.type, open.id));
  const direct = useSelect('selectedDirectChatId', (id) => id && chatKey('direct', id));
  const [openings, setOpenings] = useState(readOpenings);
  const opened = [view, direct].filter((key) => key !== undefined && !(key in openings));
  if (opened.length > 0) {
    setOpenings({ ...openings, ...Object.fromEntries(opened.map((key) => [key, present()])) });
  }
  useEffect(() => writeStored(STORED_AS, JSON.stringify(openings)), [openings]);
  return useMemo(() => new Set(Object.keys(openings)), [openings]);
}

function readOpenings(): Openings {
  const midnight = now().startOf('day').valueOf();
  const stored = Object.entries(parseRecord<Openings>(readStored(STORED_AS) ?? '') ?? {});
  return Object.fromEntries(stored.filter(([, time]) => Number(time) > midnight)) as Openings;
}
