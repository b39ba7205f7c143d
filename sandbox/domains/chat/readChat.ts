import type { Call } from '../../call.ts';
import { noteRead } from './chatPlaces.ts';
import type { Chat, MessageRow } from './chatRecords.ts';
import { notifyOfUnread } from './notifyFollowers.ts';
import { readableMessages } from './readsRoom.ts';

/** The person who asks has read a chat to its end: one room of it, or all that he or she may read. */
export function readChat(chat: Chat, room: number | null, call: Call): void {
  const last = new Map<number, MessageRow>();
  for (const row of readableMessages(chat, call))
    if (isShownIn(room, row, call.me.company_id)) last.set(row.room_type, row);
  const news = [...last.values()].filter((row) => noteRead(row, call.me.id, row.id, call));
  if (news.length > 0) notifyOfUnread(call.me, call);
}

/** Room 0 and that of the own company are one on pages, and the chat of a task shows room 0 in every other too. */
function isShownIn(room: number | null, { room_type, chat_type }: MessageRow, ownCompany: number): boolean {
  if (room === null || room_type === room) return true;
  if (room === 0) return room_type === ownCompany;
  return room_type === 0 && (chat_type === 'task' || room === ownCompany);
}
