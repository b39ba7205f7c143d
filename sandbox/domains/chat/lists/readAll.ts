import { SUPPORT_ROOM } from '#core/records/chat.ts';
import type { Call, Routes } from '../../../call.ts';
import { noteRead, noteReadAlone } from '../chatPlaces.ts';
import type { MessageRow } from '../chatRecords.ts';
import { notifyOfUnread } from '../notifyFollowers.ts';
import { totalUnread } from '../totalUnread.ts';
import { isQuiet, unreadMessages } from '../unread.ts';

/** Reads the chats of all tasks at once. Tickets are read in their own place. */
export const readAll: Routes = {
  'POST task-messages/mark-all-read': {
    for: 'signed-in',
    answer(call) {
      const unread = unreadInTasks(call);
      const last = new Map(unread.map((row) => [`${row.chat_id} ${row.room_type}`, row]));
      for (const row of last.values()) noteRead(row, call.me.id, row.id, call);
      return readAnswer(unread, call);
    },
  },

  // What people wrote between them stays unread.
  'POST task-messages/mark-bot-read': {
    for: 'signed-in',
    answer(call) {
      const quiet = unreadInTasks(call).filter((row) => isQuiet(row, call.records, call.me));
      for (const row of quiet) noteReadAlone(row, call.me.id, call);
      return readAnswer(quiet, call);
    },
  },
};

/** Oldest first. */
function unreadInTasks({ records, me }: Call): MessageRow[] {
  return unreadMessages(records, me)
    .filter((row) => row.chat_type === 'task' && row.room_type !== SUPPORT_ROOM)
    .sort((a, b) => a.timestamp - b.timestamp);
}

function readAnswer(read: readonly MessageRow[], call: Call) {
  if (read.length > 0) notifyOfUnread(call.me, call);
  return { total_unread_messages: totalUnread(call.records, call.me), deleted: read.length };
}
