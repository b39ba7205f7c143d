import { type ChatMessage, type ChatType, SUPPORT_ROOM } from '#core/records/chat.ts';
import type { NotificationKey } from '#core/records/settings.ts';
import type { Call, LiveEvent } from '../../call.ts';
import type { Records } from '../../records.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { taskLink } from '../tasks/taskEvents.ts';
import { workersOn } from '../tasks/workersOn.ts';
import { followRoom, followsRoom, isInRoom } from './chatPlaces.ts';
import type { ChatRoom, MessageRow } from './chatRecords.ts';
import { addMessage, messageRecord } from './messages.ts';
import { wantsNotice } from './notifications.ts';
import { notifyFollowers } from './notifyFollowers.ts';
import { readersOfRoom, readsRoom } from './readsRoom.ts';
import { totalUnread } from './totalUnread.ts';
import { isQuiet, unreadByChat } from './unread.ts';

/** Puts a line into a room and brings it to all who may read it there. */
export function postMessage(room: ChatRoom, text: string, more: Partial<MessageRow>, call: Call): MessageRow {
  const { records } = call;
  const lastBefore = records.messages.findLast(isInRoom(room))?.id ?? null;
  const message = addMessage(room, text, more, call);
  if (message.type === null) {
    // Whoever takes part or is mentioned follows the room from now on. What was said before is no news to them.
    const task = room.chat_type === 'task' && records.tasks.find(({ id }) => id === room.chat_id);
    const workers = task ? workersOn(task, records) : []; // somebody may stand in for who has left
    const takesPart = (member: number) =>
      workers.includes(member) || TAKES_PART[room.chat_type](member, room.chat_id, records);
    const newcomers = records.companyUsers.filter(
      (member) =>
        (takesPart(member.id) || isMentioned(member, message)) &&
        !followsRoom(room, member.id, records) &&
        readsRoom(room, { records, me: member }),
    );
    for (const { id } of newcomers) followRoom(room, id, lastBefore, call);
  }
  pushMessage(message, call);
  // The event of a task's message brings the new number itself.
  if (room.chat_type !== 'task') notifyFollowers(room, call);
  return message;
}

/** Brings a message to the pages of all who may read it, once more when it has changed. */
export function pushMessage(row: MessageRow, call: Call): void {
  for (const reader of readersOfRoom(row, call.records)) {
    const record = messageRecord(row, { ...call, me: reader });
    const event = EVENTS[row.chat_type]({ row, message: record, reader, call });
    if (!event) break;
    const isTold = isToBeTold(reader, row, call);
    call.notify(reader.user_id, { ...event, users_to_notify: isTold ? [reader.user_id] : [] });
  }
}

/** Who hears of a chat without having written there. Of a direct chat and an invoice's, all do who may read it. */
const TAKES_PART: Readonly<Record<ChatType, (member: number, id: string, records: Records) => boolean>> = {
  task: (member, id, { taskUsers }) => taskUsers.some((row) => row.task_id === id && row.company_user_id === member),
  project: (member, id, { projectUsers }) =>
    projectUsers.some((row) => row.project_id === id && row.company_user_id === member),
  timer: (member, id, { timers }) => timers.some((row) => String(row.id) === id && row.company_user_id === member),
  invoice: () => true,
  direct: () => true,
};

const isMentioned = (member: CompanyUserRow, { message }: MessageRow) => message.includes(`@${member.name}`);

const NOTICES: Readonly<Record<ChatType, NotificationKey>> = {
  task: 'taskCommented',
  project: 'projectCommented',
  timer: 'taskCommented',
  invoice: 'invoiceCommented',
  direct: 'directMessages',
};

function isToBeTold(member: CompanyUserRow, row: MessageRow, { records, me }: Call): boolean {
  if (row.type !== null || member.id === me.id || isQuiet(row, records, member)) return false;
  const projectId = projectOf(row, records);
  return (
    followsRoom(row, member.id, records) &&
    (wantsNotice(member, NOTICES[row.chat_type], projectId, records) ||
      (isMentioned(member, row) && wantsNotice(member, 'mentioned', projectId, records)))
  );
}

/** The project whose notification settings hold. */
function projectOf({ chat_type, chat_id }: ChatRoom, { tasks }: Records): string | null {
  if (chat_type === 'project') return chat_id;
  return tasks.find((task) => task.id === chat_id)?.project_id ?? null;
}

interface Delivery {
  readonly row: MessageRow;
  /** The same as its reader gets it. */
  readonly message: ChatMessage;
  readonly reader: CompanyUserRow;
  readonly call: Call;
}

/** What tells somebody of a new message. None tells of a timer's. */
const EVENTS: Readonly<Record<ChatType, (delivery: Delivery) => LiveEvent | undefined>> = {
  task({ row, message, reader, call }) {
    const task = call.records.tasks.find(({ id }) => id === row.chat_id)!;
    return {
      ...eventFields(message),
      item_type: 'TASK_MESSAGE',
      task_id: task.id,
      project_id: task.project_id,
      title: task.title,
      link: taskLink(task.id),
      roomType: row.room_type === SUPPORT_ROOM ? 1 : row.room_type,
      total_unread_messages_list: [unreadCounts(row, reader, call)],
    };
  },
  project: ({ row, message, call }) => ({
    ...eventFields(message),
    item_type: 'PROJECT_MESSAGE',
    project_id: row.chat_id,
    title: call.records.projects.find(({ id }) => id === row.chat_id)!.name,
    link: chatLink(row),
    roomType: row.room_type,
  }),
  invoice: ({ row, message, reader }) => ({
    ...eventFields(message),
    item_type: 'INVOICE_MESSAGE',
    invoice_id: row.chat_id,
    link: chatLink(row),
    roomType: row.room_type,
    users_list: [reader.user_id],
  }),
  direct: ({ row, message, reader }) => ({
    item_type: 'DIRECT_CHAT_MESSAGE',
    chat_id: Number(row.chat_id),
    message,
    sender: message.sender,
    company_user_id: message.company_user_id,
    users_list: [reader.user_id],
  }),
  timer: () => undefined,
};

function eventFields(message: ChatMessage) {
  return {
    ...message,
    isFile: message.is_file,
    filePath: message.file_path,
    fileType: message.file_type,
    user: { ...message.user, user_id: message.user_id },
  };
}

/** The address of a chat within the web client, beside the list of chats. */
function chatLink({ chat_type, chat_id, room_type }: ChatRoom): string {
  const query = { chat: 'open', chat_type, chat_view: chat_type, chat_id, chat_room: String(room_type) };
  return `/?${new URLSearchParams(query)}`;
}

function unreadCounts(row: MessageRow, member: CompanyUserRow, { records }: Call) {
  const { num_unread_messages, has_quiet_unread } = unreadByChat(records, member)(row);
  return {
    company_user_id: member.id,
    total_unread_messages: totalUnread(records, member),
    task_num_unread_messages: num_unread_messages,
    task_has_quiet_unread: has_quiet_unread,
    message_is_quiet: isQuiet(row, records, member),
  };
}
