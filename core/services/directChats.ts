/*
 * Talks to the server about direct and group chats, with their messages, members and reactions.
 * Each call builds its path, names the shape that it expects where it needs one, and returns the
 * promise of the answer. Nothing is kept between calls, so merging an answer into what is shown is
 * up to the caller. Sending reshapes its input most: an uploaded file goes out in fields of its
 * own and, through `attachmentOf`, as an attachment too.
 */
import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import {
  type ChatAttachment,
  type ChatMessage,
  chatMessage,
  type DirectChat,
  directChat,
  type DirectChatDetails,
  directChatDetails,
  reactions,
} from '../records/chat.ts';
import type { CompanyUser } from '../records/person.ts';
import { list, maybe, needed, neededNumber, record } from '../records/record.ts';

/** An uploaded file that a message is sent for. */
export interface MessageFile {
  readonly file_path: string;
  /**
   * Without one, the attachment shows the file itself.
   */
  readonly thumbnail?: string | null;
  /** MIME type. */
  readonly file_type?: string | null;
  /**
   * Goes out only within the attachment, not among the message's own file fields.
   */
  readonly name?: string | null;
}

/** Somebody with whom one may chat. */
export type ChatPartner = Pick<CompanyUser, 'id' | 'name' | 'email' | 'color' | 'image_url'>;

export function getDirectChats(page = 1, unreadOnly = false) {
  return api.expecting({ chats: list(directChat) }).get('direct-chats', { page, unread_only: unreadOnly });
}

/** Two people have one chat: asked for again, the server answers with the id of the one that they have. */
export function createDirectChat(
  memberIds: readonly CompanyUser['id'][],
  type: DirectChat['type'] = 'direct',
  name: string | null = null,
) {
  // Only the id is expected, for a new chat and an existing one alike; `getDirectChatDetails`
  // loads the rest.
  return api
    .expecting<Pick<DirectChat, 'id'>>({ id: neededNumber })
    .post('direct-chats', { type, name, member_ids: memberIds });
}

export function getDirectChatUsers() {
  return api
    .expecting({ users: list(record<ChatPartner>({ id: neededNumber, name: '', email: '' })) })
    .get('direct-chats/users');
}

export function getDirectChatDetails(chatId: DirectChat['id']) {
  return api.expecting(directChatDetails).get(apiPath`direct-chats/${chatId}`);
}

/** Newest first. */
export function getDirectChatMessages(chatId: DirectChat['id'], page = 1) {
  return api.expecting({ data: list(chatMessage) }).get(apiPath`direct-chats/${chatId}/messages`, { page });
}

export function sendDirectChatMessage(
  chatId: DirectChat['id'],
  text: string,
  attachments: readonly ChatAttachment[] = [],
  replyToId: ChatMessage['id'] | null = null,
  file: MessageFile | null = null,
) {
  // The file comes first: with two other attachments, `all` has three entries and the file is at
  // index 0.
  const all = file ? [attachmentOf(file), ...attachments] : attachments;
  // Spreading `null` or `false` adds no keys, so a plain text without file, attachments or reply
  // is sent as `message` alone.
  return api.expecting(chatMessage).post(
    apiPath`direct-chats/${chatId}/messages`,
    {
      message: text,
      ...(file && { file_path: file.file_path, thumbnail: file.thumbnail, is_file: true, file_type: file.file_type }),
      ...(all.length > 0 && { attachments: all }),
      ...(replyToId && { reply_to_id: replyToId }),
    },
    jsonBody,
  );
}

export function markDirectChatAsRead(chatId: DirectChat['id']) {
  return api.post(apiPath`direct-chats/${chatId}/read`);
}

/** Adds people to a group. Two people's chat stays theirs: the server makes a new group instead. */
export function addMembersToChat(
  chatId: DirectChat['id'],
  memberIds: readonly CompanyUser['id'][],
  withHistory = true,
  name: string | null = null,
) {
  return api
    .expecting<{
      action: 'created_new_group' | 'added_to_existing';
      /**
       * After 'created_new_group' this is another chat than the one asked about, so the caller has
       * to go on with this one.
       */
      chat: DirectChatDetails;
      system_message?: ChatMessage;
    }>({ action: needed, chat: directChatDetails, system_message: maybe(chatMessage) })
    .post(apiPath`direct-chats/${chatId}/members`, { member_ids: memberIds, with_history: withHistory, name });
}

/** Adds the person's reaction or takes it back; answers all reactions to the message. */
export function toggleMessageReaction(chatId: DirectChat['id'], messageId: ChatMessage['id'], emoji: string) {
  // The same request adds and takes back, so sending it twice undoes the first.
  return api.expecting(reactions).post(apiPath`direct-chats/${chatId}/messages/${messageId}/reactions`, { emoji });
}

export function updateDirectChatMessage(chatId: DirectChat['id'], messageId: ChatMessage['id'], text: string) {
  return api.expecting(chatMessage).patch(apiPath`direct-chats/${chatId}/messages/${messageId}`, { message: text });
}

export function deleteDirectChatMessage(chatId: DirectChat['id'], messageId: ChatMessage['id']) {
  return api.delete(apiPath`direct-chats/${chatId}/messages/${messageId}`);
}

function attachmentOf({ file_path, thumbnail, file_type, name }: MessageFile): ChatAttachment {
  // `||` lets an empty thumbnail fall back to the file as well: 'a.png' with thumbnail '' gives
  // 'a.png' for both. A missing type or name becomes null, so that its key is still sent.
  return { url: file_path, thumbnail: thumbnail || file_path, type: file_type ?? null, name: name ?? null };
}
