import type { CompanyUser } from './person.ts';
import { answer, byKey, list, maybe, needed, neededId, neededText, Reader, record, text } from './record.ts';

/** What a chat belongs to. Its id is the task's, project's or timer's, an invoice's number or the direct chat's own. */
export type ChatType = 'task' | 'project' | 'invoice' | 'timer' | 'direct';

/**
 * The rooms of a chat: 0 is shown in all of them, -1 is the one with support, any other number the company that talks in
 * it. Invoices have 0 (internal) and 1 (client), the other chats 0 alone.
 */
export const SUPPORT_ROOM = -1;
export const AI_ROOM = 999999;
/** A text when it comes from an address, or while a room has no number: "client" before the client has a company. */
export type RoomId = number | string;

/** Lines that tell of a change have a type, and some files; all else that people and bots write has none. */
export type ChatMessageType =
  | 'system'
  | 'activity'
  | 'task_assigned'
  | 'task_updated'
  | 'project_updated'
  | 'invoice_updated'
  | 'image'
  | 'file';

/** A message of a task, project, invoice, timer or direct chat. */
export interface ChatMessage {
  /** Made by the client that sends a task message, by the server for all others. */
  readonly id: string;
  /** Text with references and list lines, or HTML: `isFormatted` tells. */
  readonly message: string;
  readonly company_user_id: number | null;
  readonly user_id: number | null;
  readonly created_at: string;
  /** The sender's time zone. */
  readonly created_timezone: string | null;
  /** Milliseconds. */
  readonly timestamp: number;
  readonly edited_at: string | null;
  readonly deleted_at: string | null;
  readonly is_deleted: boolean;
  /** Written by an agent on the sender's behalf. */
  readonly is_bot: boolean;
  readonly api_token_name: string | null;
  readonly is_system: boolean;
  readonly type: ChatMessageType | null;
  readonly is_due_date: boolean;
  readonly is_private: boolean;
  readonly is_support: 0 | 1;
  readonly is_external: boolean;
  readonly room_type: RoomId;
  /** JSON text: the previews of its links, or an `action` that makes the message a card. */
  readonly metadata: string | null;
  readonly reply_to_id: string | null;
  readonly reply_to: {
    readonly id: string;
    readonly message: string | null;
    readonly deleted_at: string | null;
    readonly sender_name: string;
  } | null;
  readonly is_file: boolean;
  readonly file_path: string | null;
  readonly file_type: string | null;
  readonly file_name: string | null;
  readonly thumbnail: string | null;
  readonly attachments: readonly ChatAttachment[];
  /** Emoji to the company users who chose it. */
  readonly reactions: Readonly<Record<string, readonly number[]>>;
  readonly sender: string;
  readonly sender_name: string;
  readonly user: CompanyUser['user'] | null;
  readonly sender_company_user:
    | (ChatMember & { readonly image_url: string | null; readonly last_active_at: string | null })
    | null;
}

/** A member as chats name them. */
export interface ChatMember {
  readonly resolved_name: string;
  readonly name: string;
  readonly color: string | null;
  readonly user: { readonly name: string; readonly image_url: string | null };
}

/** A file that goes with a message. */
export interface ChatAttachment {
  readonly url: string;
  /** Where it is stored; missing on a message that is just being sent. */
  readonly file_path?: string;
  readonly thumbnail: string | null;
  /** MIME type. */
  readonly type: string | null;
  readonly name: string | null;
}

export const chatMember = record<ChatMember>({
  resolved_name: '',
  name: '',
  color: text,
  user: record<ChatMember['user']>({ name: '', image_url: text }),
});

/** A room without a number must not count as room 0, which everybody reads. */
const roomType = new Reader<RoomId>((sent) => {
  if (typeof sent !== 'string') return (sent as number | null) ?? undefined;
  return sent.trim() === '' ? undefined : Number.isNaN(Number(sent)) ? sent : Number(sent);
}, 0);

const chatAttachment = record<ChatAttachment>({ url: neededText, thumbnail: text, type: text, name: text });

/** Nobody has chosen an emoji whose people can't be read. */
const people = new Reader<readonly number[]>((sent) => (Array.isArray(sent) ? (sent as number[]) : undefined), []);

export const chatMessage = record<ChatMessage>({
  id: neededText,
  message: '',
  created_at: '',
  timestamp: 0,
  is_deleted: false,
  is_bot: false,
  is_system: false,
  is_due_date: false,
  is_private: false,
  is_support: 0,
  is_external: false,
  room_type: roomType,
  created_timezone: text,
  edited_at: text,
  deleted_at: text,
  api_token_name: text,
  reply_to_id: text,
  reply_to: maybe(
    record<NonNullable<ChatMessage['reply_to']>>({ id: neededText, message: text, deleted_at: text, sender_name: '' }),
  ),
  is_file: false,
  file_path: text,
  file_type: text,
  file_name: text,
  thumbnail: text,
  attachments: list(chatAttachment),
  reactions: byKey(people),
  sender: '',
  sender_name: '',
  user: maybe(record<CompanyUser['user']>({ id: neededId, name: '' })),
  sender_company_user: maybe(
    record<NonNullable<ChatMessage['sender_company_user']>>({
      ...chatMember.fields,
      image_url: text,
      last_active_at: text,
    }),
  ),
});

/** All reactions to a message, as a change of them answers. */
export const reactions = answer<Pick<ChatMessage, 'reactions'>>({ reactions: byKey(people) });

/** What is sent to any chat; each kind adds where it goes. */
export interface NewMessage {
  readonly message: string;
  /** The client for whom it was written, where the room's type is that of several clients. */
  readonly client_id?: string;
  readonly reply_to_id?: ChatMessage['id'];
  readonly attachments?: readonly ChatAttachment[];
}

/** Messages of all rooms, oldest first. */
export interface MessagePage {
  readonly messages: readonly ChatMessage[];
  readonly has_older: boolean;
}

export const messagePage = record<MessagePage>({ messages: list(chatMessage), has_older: false });

/** The last message that a member has seen in a chat, whatever its room. */
export interface ReadReceipt {
  readonly company_user_id: number;
  readonly last_seen_message_id: string;
  readonly last_seen_at: string;
  readonly user: Pick<CompanyUser, 'name' | 'color' | 'image_url'>;
}

export const readReceipt = record<ReadReceipt>({
  company_user_id: neededId,
  last_seen_message_id: neededText,
  last_seen_at: '',
  user: record<ReadReceipt['user']>({ name: '', color: text, image_url: text }),
});

/** A conversation of two people, or of a group. */
export interface DirectChat {
  readonly id: number;
  readonly type: 'direct' | 'group';
  readonly name: string | null;
  readonly display_name: string;
  readonly active_members: readonly DirectChatMember[];
  readonly last_message: { readonly created_at: string } | null;
  readonly created_at: string;
  readonly updated_at: string;
  readonly unread_count: number;
}

interface DirectChatMember {
  readonly company_user_id: number;
  readonly company_user: ChatMember;
}

/** A direct chat as answers about it alone carry it. */
export type DirectChatDetails = Pick<DirectChat, 'id' | 'type' | 'display_name' | 'active_members'>;

/** Of an unknown kind it is people who talk, too. */
const directChatType = new Reader<DirectChat['type']>((sent) => (sent === 'direct' ? sent : 'group'));

export const directChatDetails = record<DirectChatDetails>({
  id: neededId,
  type: directChatType,
  display_name: '',
  active_members: list(record<DirectChatMember>({ company_user_id: neededId, company_user: chatMember })),
});

export const directChat = record<DirectChat>({
  ...directChatDetails.fields,
  created_at: '',
  updated_at: '',
  unread_count: 0,
});

/** One row of the activity drawer: a line of a task's chat that tells of a change. */
export interface Notification {
  readonly id: string;
  readonly task_id: string;
  /** Who made the change. */
  readonly company_user_id: number;
  readonly created_at: string;
  readonly updated_at?: string;
  readonly is_support: 0 | 1;
  readonly message: string;
  readonly type: 'task_updated';
  readonly task_title: string;
  readonly task?: { readonly title: string } | null;
  readonly unread: boolean;
  /** Milliseconds. */
  readonly timestamp: number;
}

export const notification = record<Notification>({
  id: neededId,
  task_id: needed,
  company_user_id: 0,
  created_at: '',
  is_support: 0,
  message: '',
  type: 'task_updated',
  task_title: '',
  unread: false,
  timestamp: 0,
});
