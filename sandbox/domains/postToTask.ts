import { randomUUID } from 'node:crypto';
import { SUPPORT_ROOM } from '#core/records/chat.ts';
import type { Call } from '../call.ts';
import { serverTime } from '../clock.ts';
import { conversation, type MessageRow } from '../demo/messages.ts';
import type { CompanyUserRow } from '../demo/people.ts';
import type { TaskRow } from '../demo/tasks.ts';
import { change } from '../rows.ts';
import { messageRecord } from './messages.ts';
import { wantsNotice } from './notifications.ts';
import { readersOf, taskLink } from './taskEvents.ts';
import { mayRead } from './taskRooms.ts';
import { countUnread, isQuiet, unreadMessages } from './unread.ts';

/** Puts a line into a room of a task's chat and brings it to all who may read it there. */
export function postToTask(
  task: TaskRow,
  room: number,
  text: string,
  more: Partial<MessageRow>,
  call: Call,
): MessageRow {
  const { records, me, clock } = call;
  const chat = { chat_type: 'task', chat_id: task.id } as const;
  const before = records.messages.filter((row) => row.chat_type === 'task' && row.chat_id === task.id);
  // Pages and marks go by this time, so no two messages of a chat may share it.
  const timestamp = Math.max(clock.now().getTime(), ...before.map((row) => row.timestamp + 1));
  const now = serverTime(new Date(timestamp));
  const [message] = conversation(chat, room, 0, [
    [now, me.id, text, { id: randomUUID(), timestamp, created_timezone: me.timezone, ...more }],
  ]) as [MessageRow];
  records.messages.push(message);

  const readers = readersOf(task, records).filter((member) => mayRead(member, task, room, records));
  if (message.type === null) {
    // What was said before is no news to those who follow the room from now on.
    const lastBefore = before.findLast((row) => row.room_type === room)?.id ?? null;
    for (const member of readers) {
      if (member.id === me.id) setPlace(message, member, message.id, call);
      else if (!placeOf(message, member, call) && isConcerned(member, message, task, call)) {
        setPlace(message, member, lastBefore, call);
      }
    }
  }
  tell(message, task, readers, call);
  return message;
}

/** Whoever is on the task follows its chat, and whoever is mentioned there. */
function isConcerned(member: CompanyUserRow, message: MessageRow, task: TaskRow, { records }: Call): boolean {
  const isOnIt = records.taskUsers.some((link) => link.task_id === task.id && link.company_user_id === member.id);
  return isOnIt || isMentioned(member, message);
}

const isMentioned = (member: CompanyUserRow, { message }: MessageRow) => message.includes(`@${member.name}`);

const placeOf = ({ chat_id, room_type }: MessageRow, member: CompanyUserRow, { records }: Call) =>
  records.chatPlaces.find(
    (place) =>
      place.chat_type === 'task' &&
      place.chat_id === chat_id &&
      place.room_type === room_type &&
      place.company_user_id === member.id,
  );

function setPlace(message: MessageRow, member: CompanyUserRow, last_seen_message_id: string | null, call: Call): void {
  const { chatPlaces } = call.records;
  const place = placeOf(message, member, call);
  const seen = { last_seen_message_id, last_seen_at: last_seen_message_id && serverTime(call.clock.now()) };
  if (place) return void change(chatPlaces, place, seen);
  const { chat_type, chat_id, room_type } = message;
  chatPlaces.push({ chat_type, chat_id, room_type, company_user_id: member.id, ...seen });
}

function tell(row: MessageRow, task: TaskRow, readers: readonly CompanyUserRow[], call: Call): void {
  const { records, me } = call;
  const message = messageRecord(row, call);
  const isToBeTold = (member: CompanyUserRow) =>
    row.type === null &&
    member.id !== me.id &&
    placeOf(row, member, call) !== undefined &&
    !isQuiet(row, records, member) &&
    (wantsNotice(member, 'taskCommented', task.project_id, records) ||
      (isMentioned(member, row) && wantsNotice(member, 'mentioned', task.project_id, records)));
  call.tell(
    readers.map((member) => member.user_id),
    {
      ...message,
      item_type: 'TASK_MESSAGE',
      task_id: task.id,
      project_id: task.project_id,
      title: task.title,
      link: taskLink(task.id),
      roomType: row.room_type === SUPPORT_ROOM ? 1 : row.room_type,
      isFile: message.is_file,
      filePath: message.file_path,
      user: { ...message.user, user_id: me.user_id },
      users_to_notify: readers.filter(isToBeTold).map((member) => member.user_id),
      total_unread_messages_list: readers.map((member) => unreadCounts(row, member, call)),
    },
  );
}

function unreadCounts(row: MessageRow, member: CompanyUserRow, { records }: Call) {
  const unread = unreadMessages(records, member).filter((message) => message.chat_id === row.chat_id);
  const quiet = unread.filter((message) => isQuiet(message, records, member));
  return {
    company_user_id: member.id,
    total_unread_messages: countUnread(records, member),
    task_num_unread_messages: unread.length - quiet.length,
    task_has_quiet_unread: quiet.length > 0,
    message_is_quiet: isQuiet(row, records, member),
  };
}
