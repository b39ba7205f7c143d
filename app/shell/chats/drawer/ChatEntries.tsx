/*
 * Flattens the day groups into one array of headings and chats, so that `LongList` can treat both
 * as lines of the same list; `drawLine` tells them apart by whether they have a `chat`.
 */
import { useMemo } from 'react';
import { chatIdOf } from '#components/chat/list/chatIdOf.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { useMediaQuery } from '#ui/hooks/useMediaQuery.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import type { ChatGroup } from '../lists/chatLists.ts';
import { ChatRow } from './ChatRow.tsx';

interface ChatEntriesProps {
  readonly name: string;
  readonly groups: readonly ChatGroup[];
  /** The box that all lists scroll in. */
  readonly box: HTMLElement | null;
  readonly wholeUpTo?: number | undefined;
}

/** The chats of one list, day by day. */
export function ChatEntries({ name, groups, box, wholeUpTo }: ChatEntriesProps) {
  const isTouched = useMediaQuery('(pointer: coarse)');
  const lines = useMemo(() => groups.flatMap(linesOf), [groups]);
  return (
    <LongList label={name} items={lines} rowHeight={isTouched ? 40 : 32} isMeasured box={box} wholeUpTo={wholeUpTo}>
      {drawLine}
    </LongList>
  );
}

type Line = { readonly id: string; readonly label: string } | { readonly id: string; readonly chat: ChatEntry };

/**
 * A label "Today" with two chats gives three lines; a group without a label gives its chats alone.
 */
function linesOf({ label, entries }: ChatGroup): Line[] {
  const lines = entries.map((chat) => ({ id: lineId(chat), chat }));
  return label ? [{ id: label, label }, ...lines] : lines;
}

/**
 * Kind and room are part of the id, so that chats of different kinds with the same number stay
 * apart: a direct chat 7 starts with "direct 7", one without a type with "task 7".
 */
const lineId = (chat: ChatEntry) => `${chat.chat_type ?? 'task'} ${chatIdOf(chat)} ${chat._room_type ?? ''}`;

const drawLine = (line: Line) =>
  'chat' in line ? <ChatRow chat={line.chat} /> : <h4 className="tlm-chats-day">{line.label}</h4>;
