import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import {
  type ChatMessage,
  chatMessage,
  type MessagePage,
  messagePage,
  type NewMessage,
  reactions,
  type RoomId,
} from '../records/chat.ts';
import type { CompanyUser } from '../records/person.ts';
import { amount, answer, list, maybe } from '../records/record.ts';
import type { Task } from '../records/task.ts';

/** A message to a task's chat: a text, or one file. */
export interface NewTaskMessage extends NewMessage {
  /** Made by the client. */
  readonly id?: ChatMessage['id'];
  readonly task_id: Task['id'];
  /** The task's id. */
  readonly thread_id?: Task['id'];
  /** The company that owns the project, when missing. */
  readonly room_type?: RoomId;
  readonly is_support?: 0 | 1;
  readonly company_user_id?: CompanyUser['id'];
  readonly user_id?: CompanyUser['user_id'];
  /** Milliseconds. */
  readonly timestamp?: number;
  /** JSON text. */
  readonly metadata?: string;
  readonly is_bot?: boolean;
  readonly is_file?: true;
  readonly file_path?: string;
  readonly file_type?: string;
  readonly thumbnail?: string | null;
}

export interface TaskMessagePage
  extends MessagePage, Pick<Task, 'project_id' | 'due_date' | 'owner_company_id' | 'client_company_id'> {
  readonly comments_count: number;
}

const taskMessagePage = answer<TaskMessagePage>({ ...messagePage.fields, comments_count: 0 });

export function getTaskMessagesInitial(taskId: Task['id'], room: RoomId | null) {
  return api.expecting(taskMessagePage).get(messagesPath(taskId, room));
}

/** Those before a message, which is named by its `timestamp`. */
export function getOlderTaskMessages(taskId: Task['id'], room: RoomId | null, before: ChatMessage['timestamp']) {
  return api.expecting(taskMessagePage).get(messagesPath(taskId, room), { before });
}

/** Those before a message, which is named by its id. */
export function getMoreTaskMessages(taskId: Task['id'], beforeId: ChatMessage['id']) {
  return api
    .expecting({ messages: list(chatMessage) })
    .get(apiPath`more_messages/${taskId}/${taskId}`, { id: beforeId });
}

export function sendTaskMessage(message: NewTaskMessage) {
  return api.expecting({ message: chatMessage }).post('new_task_messages', message, jsonBody);
}

/** Keeps what is typed; the task's details bring it back. */
export function sendTaskDraftMessage(
  message: Required<Pick<NewTaskMessage, 'task_id' | 'thread_id' | 'message' | 'company_user_id' | 'timestamp'>>,
) {
  return api.post('new_task_draft_messages', message, jsonBody);
}

/** Marks the messages of one room as read, or of all. */
export function markTaskSeen(taskId: Task['id'], roomType: RoomId | null = null) {
  const room = roomType === null ? {} : { room_type: roomType };
  return api
    .expecting({ total_unread_messages: maybe(amount) })
    .post(apiPath`tasks/${taskId}/mark-seen`, room, jsonBody);
}

/** `deleted` is how many are read now. */
const readMessages = { total_unread_messages: maybe(amount), deleted: maybe(amount) };

export function markAllTaskMessagesRead() {
  return api.expecting(readMessages).post('task-messages/mark-all-read', {}, jsonBody);
}

export function markBotMessagesRead() {
  return api.expecting(readMessages).post('task-messages/mark-bot-read', {}, jsonBody);
}

/** Adds the person's reaction, or takes it back. */
export function reactToTaskMessage(messageId: ChatMessage['id'], emoji: string) {
  return api.expecting(reactions).post(apiPath`task-messages/${messageId}/reactions`, { emoji });
}

/** Reports a message of any kind of chat. */
export function reportTaskMessage(messageId: ChatMessage['id'], reason = '') {
  return api.post(apiPath`task-messages/${messageId}/report`, { reason });
}

/** Deletes a message of a task, a project or an invoice. */
export function deleteTaskMessage(messageId: ChatMessage['id']) {
  return api.delete(apiPath`message/${messageId}`);
}

/** Marks the messages of a support ticket as read. */
export function clearUnreadMessageCount(taskId: Task['id']) {
  return api.get(apiPath`clear_unread_message_count/${taskId}`);
}

/** Before the room is known it is "null", which the server takes for the one of the company that owns the project. */
function messagesPath(taskId: Task['id'], room: RoomId | null) {
  return apiPath`tasks/${taskId}/messages-initial/${String(room)}`;
}
