import { momentOf } from '#core/lib/clock.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import type { ChatViewer } from '../chatViewer.ts';
import { roomLabel, roomSide } from './roomLabel.ts';

/** When the last message of a whole chat came. */
export type TimeField = 'last_task_message_created_at' | 'last_message_at';

interface Lines {
  readonly companyId: number | undefined;
  readonly entries: readonly ChatEntry[];
}
/** A chat that did not change keeps its lines, so that no row is drawn again. */
const known = new WeakMap<ChatEntry, Lines>();

/** A line for each room in which people talk, the newest first. */
export function splitByRoom(chats: readonly ChatEntry[], time: TimeField, viewer: ChatViewer): readonly ChatEntry[] {
  const lines = viewer.isGuest ? chats : chats.flatMap((chat) => linesOf(chat, viewer.companyId));
  const lastAt = (line: ChatEntry) =>
    momentOf((line._expanded_key ? line._room_last_message_at : line[time]) ?? '') ?? 0;
  return lines
    .map((line) => [line, lastAt(line)] as const)
    .sort(([, a], [, b]) => b - a)
    .map(([line]) => line);
}

function linesOf(chat: ChatEntry, companyId: number | undefined): readonly ChatEntry[] {
  if (!chat.active_rooms?.length) return [chat];
  const last = known.get(chat);
  if (last && last.companyId === companyId) return last.entries;
  const entries = splitChat(chat, companyId);
  known.set(chat, { companyId, entries });
  return entries;
}

function splitChat(chat: ChatEntry, companyId: number | undefined): readonly ChatEntry[] {
  const bySide = new Map<string, readonly RoomId[]>();
  for (const room of chat.active_rooms ?? []) {
    const side = roomSide(room, chat, companyId);
    if (side !== 'ai' && side !== 'other') bySide.set(side, [...(bySide.get(side) ?? []), room]);
  }
  // Where the client alone has written, the line leads to what they wrote.
  if (bySide.size === 0 || (bySide.size === 1 && bySide.has('own'))) return [chat];
  return [...bySide.values()].map((rooms) => roomEntry(chat, rooms, companyId));
}

/** Room 0 is shown in that of the company, and both are one line. */
function roomEntry(chat: ChatEntry, rooms: readonly RoomId[], companyId: number | undefined): ChatEntry {
  const room = rooms.find((one) => String(one) !== '0') ?? companyId ?? 0;
  const total = (counts: ChatEntry['unread_by_room']) =>
    rooms.reduce<number>((sum, one) => sum + (counts?.[one] ?? 0), 0);
  const times = rooms.flatMap((one) => chat.last_message_at_by_room?.[one] ?? []);
  const newest = times.toSorted((a, b) => (momentOf(b) ?? 0) - (momentOf(a) ?? 0))[0];
  return {
    ...chat,
    _room_type: room,
    _room_label: roomLabel(room, chat, companyId),
    _expanded_key: `${chat.id}-room-${room}`,
    _room_last_message_at: newest ?? null,
    num_unread_messages: total(chat.unread_by_room),
    has_quiet_unread: chat.quiet_by_room ? total(chat.quiet_by_room) > 0 : chat.has_quiet_unread,
  };
}
