import { MESSAGES_PAGE_SIZE, MORE_MESSAGES_PAGE_SIZE } from '#core/lib/chatPages.ts';
import { SUPPORT_ROOM } from '#core/records/chat.ts';
import { invalid, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { noteReply } from '../tasks/taskBlockers.ts';
import { clientCompanyOf, clientRoomOfTask, projectOf, roomsFor, taskMessages } from '../tasks/taskRooms.ts';
import { findTask } from '../tasks/tasks.ts';
import { messagesBefore, newestPage } from './messagePages.ts';
import { messageRecord, readMessage } from './messages.ts';
import { namedRoom, refuseForOthers, roomToTalkIn } from './namedRoom.ts';
import { postMessage } from './postMessage.ts';
import { readChat } from './readChat.ts';
import { totalUnread } from './totalUnread.ts';

export const taskChat: Routes = {
  // Whichever room is asked for: the newest of all that the person may read, or those before a time.
  'GET tasks/<id>/messages-initial/<room>': {
    for: 'signed-in',
    answer(call) {
      const task = findTask(call.path.id, call);
      const messages = taskMessages(task, call);
      const before = Number(call.sent.before) || Infinity;
      return {
        ...newestPage(
          messages.filter((message) => message.timestamp < before),
          MESSAGES_PAGE_SIZE,
          call,
        ),
        comments_count: messages.filter((message) => message.type === null && !message.deleted_at).length,
        project_id: task.project_id,
        due_date: task.due_date,
        owner_company_id: task.owner_company_id,
        client_company_id: clientCompanyOf(task, call.records),
      };
    },
  },

  'GET more_messages/<taskId>/<taskId>': {
    for: 'signed-in',
    needs: ['id'],
    answer(call) {
      const messages = taskMessages(findTask(call.path.taskId, call), call);
      return newestPage(messagesBefore(call.sent.id, messages), MORE_MESSAGES_PAGE_SIZE, call);
    },
  },

  'POST new_task_messages': {
    for: 'signed-in',
    needs: ['task_id'],
    answer(call) {
      const { records, me, sent } = call;
      const task = findTask(sent.task_id, call);
      const wanted = Number(sent.is_support) === 1 ? SUPPORT_ROOM : sent.room_type;
      const room_type = roomToTalkIn(roomsFor(me, task, records), wanted, clientRoomOfTask(task, records));
      refuseForOthers(sent, projectOf(task, records).client?.id);
      const room = { chat_type: 'task', chat_id: task.id, room_type } as const;
      const [text, more] = readMessage(room, sent, call);

      // A page that got no answer sends the same message again.
      const known = records.messages.find((row) => row.id === sent.id);
      if (known && (known.chat_id !== task.id || known.company_user_id !== me.id)) {
        throw invalid({ id: ['There is another message with this id.'] });
      }
      if (!known) noteReply(task, call);
      const own = typeof sent.id === 'string' && sent.id ? { ...more, id: sent.id } : more;
      return { message: messageRecord(known ?? postMessage(room, text, own, call), call) };
    },
  },

  'POST tasks/<id>/mark-seen': {
    for: 'signed-in',
    answer(call) {
      const { records, me, path, sent } = call;
      const task = findTask(path.id, call);
      const room = namedRoom(sent.room_type, clientRoomOfTask(task, records));
      readChat({ chat_type: 'task', chat_id: task.id }, room, call);
      const own = records.taskUsers.find((row) => row.task_id === task.id && row.company_user_id === me.id);
      if (own?.is_unseen) change(records.taskUsers, own, { is_unseen: false });
      return { total_unread_messages: totalUnread(records, me) };
    },
  },
};
