/*
 * Stores one line in one room of a task's chat, then sends each reader of that room a live event
 * made out for them. A line whose type is null also makes people on the task, and those it
 * mentions, follow the room. The steps build on each other: the message is stored, newcomers get
 * their place, and only then are notices and unread figures worked out from the records.
 */
import { SUPPORT_ROOM } from '#core/records/chat.ts';
import type { Call } from '../../call.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { readersOf, sees, taskLink } from '../tasks/taskEvents.ts';
import type { TaskRow } from '../tasks/taskRecords.ts';
import { mayRead } from '../tasks/taskRooms.ts';
import { isOn } from '../tasks/tasks.ts';
import { placeIn, setPlace } from './chatPlaces.ts';
import type { MessageRow } from './chatRecords.ts';
import { addMessage, messageRecord } from './messages.ts';
import { wantsNotice } from './notifications.ts';
import { countUnread, isQuiet, unreadMessages } from './unread.ts';

/** Puts a line into a room of a task's chat and brings it to all who may read it there. */
export function postToTask(
  task: TaskRow,
  room: number,
  text: string,
  more: Partial<MessageRow>,
  call: Call,
): MessageRow {
  const { records } = call;
  const chat = { chat_type: 'task', chat_id: task.id, room_type: room } as const;
  // Looked up before addMessage, since afterwards it would find the new line itself and newcomers
  // would start behind it. It is null in a room where nothing was said yet.
  const lastBefore = records.messages.findLast((row) => row.chat_id === task.id && row.room_type === room)?.id ?? null;
  const message = addMessage(chat, text, more, call);
  if (message.type === null) {
    // Whoever is on the task or mentioned follows the room from now on. What was said before is no news to them.
    const newcomers = records.companyUsers.filter(
      (member) =>
        (isOn(task, member.id, records) || isMentioned(member, message)) &&
        !placeIn(chat, member.id, records) &&
        sees(member, task, records) &&
        mayRead(member, task, room, records),
    );
    // Has to come before notify, which tells nobody who lacks a place in the room: somebody
    // mentioned here for the first time can thus be told of this very message.
    for (const { id } of newcomers) setPlace(chat, id, lastBefore, call);
  }
  const readers = readersOf(task, records).filter((member) => mayRead(member, task, room, records));
  notify(message, task, readers, call);
  return message;
}

const isMentioned = (member: CompanyUserRow, { message }: MessageRow) => message.includes(`@${member.name}`);

function notify(row: MessageRow, task: TaskRow, readers: readonly CompanyUserRow[], call: Call): void {
  const { records, me } = call;
  // A mention does not get past a quiet message or a missing place. It only opens a second way
  // when the setting for task comments says no.
  const isToBeTold = (member: CompanyUserRow) =>
    row.type === null &&
    member.id !== me.id &&
    placeIn(row, member.id, records) !== undefined &&
    !isQuiet(row, records, member) &&
    (wantsNotice(member, 'taskCommented', task.project_id, records) ||
      (isMentioned(member, row) && wantsNotice(member, 'mentioned', task.project_id, records)));
  for (const reader of readers) {
    // The record is built with the reader as `me`, while `user_id` below is taken from the outer
    // call and stays the sender's.
    const message = messageRecord(row, { ...call, me: reader });
    call.notify(reader.user_id, {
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
      users_to_notify: isToBeTold(reader) ? [reader.user_id] : [],
      total_unread_messages_list: [unreadCounts(row, reader, call)],
    });
  }
}

function unreadCounts(row: MessageRow, member: CompanyUserRow, { records }: Call) {
  // Quiet messages are left out of the number and only raise the flag: of 5 unread with 2 quiet,
  // the page gets 3 and true.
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
