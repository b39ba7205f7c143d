import { MESSAGES_PAGE_SIZE } from '#core/lib/chatPages.ts';
import { SUPPORT_ROOM } from '#core/records/chat.ts';
import { type Call, invalid, Refusal, type Routes } from '../../call.ts';
import type { TaskRow } from '../tasks/taskRecords.ts';
import { clientCompanyOf, roomsFor, taskMessages } from '../tasks/taskRooms.ts';
import { findTask } from '../tasks/tasks.ts';
import type { MessageRow } from './chatRecords.ts';
import { messageRecord, sentFiles } from './messages.ts';
import { postToTask } from './postToTask.ts';

export const taskChat: Routes = {
  // Whichever room is asked for: the newest of all that the person may read, or those before a time.
  'GET tasks/<id>/messages-initial/<room>': {
    for: 'signed-in',
    answer(call) {
      const task = findTask(call.path.id, call);
      const messages = taskMessages(task, call);
      const before = Number(call.sent.before) || Infinity;
      const older = messages.filter((message) => message.timestamp < before);
      return {
        messages: older.slice(-MESSAGES_PAGE_SIZE).map((message) => messageRecord(message, call)),
        has_older: older.length > MESSAGES_PAGE_SIZE,
        comments_count: messages.filter((message) => message.type === null && !message.deleted_at).length,
        project_id: task.project_id,
        due_date: task.due_date,
        owner_company_id: task.owner_company_id,
        client_company_id: clientCompanyOf(task, call.records),
      };
    },
  },

  'POST new_task_messages': {
    for: 'signed-in',
    needs: ['task_id'],
    answer(call) {
      const { records, me, sent } = call;
      const task = findTask(sent.task_id, call);
      const rooms = roomsFor(me, task, records);
      const room = Number(sent.is_support) === 1 ? SUPPORT_ROOM : Number(sent.room_type) || rooms[0];
      if (!room || !rooms.includes(room)) throw new Refusal(403, 'You are not in this room.');
      const message = String(sent.message ?? '');
      if (!message.trim() && !sent.file_path) throw invalid({ message: ['The message is empty.'] });

      // A page that got no answer sends the same message again.
      const known = records.messages.find((row) => row.id === sent.id);
      if (known && (known.chat_id !== task.id || known.company_user_id !== me.id)) {
        throw invalid({ id: ['There is another message with this id.'] });
      }
      return { message: messageRecord(known ?? postToTask(task, room, message, moreOf(task, call), call), call) };
    },
  },
};

/** What a message can carry besides its text. */
function moreOf(task: TaskRow, call: Call): Partial<MessageRow> {
  const { id, metadata, reply_to_id, is_bot, file_path, file_type, thumbnail, message } = call.sent;
  const text = (value: unknown) => (typeof value === 'string' && value ? value : null);
  return {
    ...(text(id) && { id: String(id) }),
    metadata: text(metadata),
    reply_to_id: taskMessages(task, call).find((row) => row.id === reply_to_id)?.id ?? null,
    is_bot: is_bot === true,
    ...(text(file_path) && {
      file_path: text(file_path),
      file_type: text(file_type),
      file_name: text(message),
      thumbnail: text(thumbnail),
    }),
    attachments: sentFiles(call),
  };
}
