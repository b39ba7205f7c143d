import { randomUUID } from 'node:crypto';
import { AI_ROOM, type ChatAttachment, type ChatMessage, SUPPORT_ROOM } from '#core/records/chat.ts';
import { type Call, invalid } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { Records } from '../../records.ts';
import { text } from '../../sentFields.ts';
import { followRoom, isOfChat } from './chatPlaces.ts';
import type { ChatRoom, MessageRow } from './chatRecords.ts';
import { messageRows, type Line } from './messageRows.ts';

/** Puts what somebody writes into a room, with which he or she has read it all. */
export function addMessage(
  room: ChatRoom,
  text: string,
  more: Partial<MessageRow>,
  { records, me, clock }: Pick<Call, 'records' | 'me' | 'clock'>,
): MessageRow {
  const { chat_type, chat_id, room_type } = room;
  // Pages and marks go by this time, so no two messages of a chat may share it.
  const timestamp = records.messages
    .filter(isOfChat(room))
    .reduce((latest, row) => Math.max(latest, row.timestamp + 1), clock.now().getTime());
  const details = { id: randomUUID(), timestamp, created_timezone: me.timezone, ...more };
  const line: Line = [serverTime(new Date(timestamp)), me.id, text, details];
  const [message] = messageRows({ chat_type, chat_id }, room_type, 0, [line]) as [MessageRow];
  records.messages.push(message);
  if (message.type === null) followRoom(room, me.id, message.id, { records, clock });
  return message;
}

/** What a page sends to be said in a room: its text, and what it carries besides. */
export function readMessage(
  room: ChatRoom,
  sent: Readonly<Record<string, unknown>>,
  { records }: Pick<Call, 'records'>,
): readonly [string, Partial<MessageRow>] {
  const message = sentWords(sent.message ?? '');
  const file_path = text(sent.file_path);
  const attachments = sentFiles(sent.attachments);
  if (!message.trim() && !file_path && attachments.length === 0) throw invalid({ message: ['The message is empty.'] });
  const answered = records.messages.find((row) => row.id === String(sent.reply_to_id) && isQuotedIn(room)(row));
  const file = {
    file_path,
    file_type: text(sent.file_type),
    file_name: message || null,
    thumbnail: text(sent.thumbnail),
  };
  return [
    message,
    {
      metadata: sentMetadata(sent.metadata),
      reply_to_id: answered?.id ?? null,
      is_bot: sent.is_bot === true,
      ...(file_path && file),
      attachments,
    },
  ];
}

/** The text of a message. A record would become "[object Object]". */
export function sentWords(message: unknown): string {
  if (message instanceof Object) throw invalid({ message: ['The message is no text.'] });
  return String(message);
}

function sentFiles(attachments: unknown): ChatAttachment[] {
  if (!Array.isArray(attachments)) return [];
  return (attachments as (ChatAttachment | null)[])
    .filter((file) => typeof file?.url === 'string')
    .map((file) => ({
      url: file!.url,
      file_path: file!.url,
      thumbnail: text(file!.thumbnail),
      type: text(file!.type),
      name: text(file!.name),
    }));
}

/** The previews of links. An `action` would make a card of the message, which only the server does. */
function sentMetadata(sent: unknown): string | null {
  try {
    const metadata: unknown = JSON.parse(String(sent));
    return metadata instanceof Object && !('action' in metadata) ? JSON.stringify(metadata) : null;
  } catch {
    return null;
  }
}

/** Who reads a room may not read the others, but for what a task's chat shows in all of them. */
const isQuotedIn =
  (room: ChatRoom) =>
  (row: ChatRoom): boolean =>
    isOfChat(room)(row) && (row.room_type === room.room_type || (room.chat_type === 'task' && row.room_type === 0));

/** A message as answers carry it. What was deleted keeps its place without its words. */
export function messageRecord(row: MessageRow, { records, me }: Pick<Call, 'records' | 'me'>): ChatMessage {
  const { chat_type, chat_id: _chat, ...message } = row;
  const sender = senderOf(row, records);
  const answered =
    row.reply_to_id && records.messages.find((other) => other.id === row.reply_to_id && isQuotedIn(row)(other));
  const ourRooms = [0, SUPPORT_ROOM, AI_ROOM, me.company_id];
  return {
    ...message,
    ...(row.deleted_at && WITHOUT_WORDS),
    user_id: sender?.user.id ?? null,
    created_at: serverTime(new Date(row.timestamp)),
    is_deleted: row.deleted_at !== null,
    is_system: row.type === 'system',
    is_support: row.room_type === SUPPORT_ROOM ? 1 : 0,
    is_external: chat_type === 'invoice' ? row.room_type === 1 : !ourRooms.includes(row.room_type),
    reply_to: answered
      ? {
          id: answered.id,
          message: answered.deleted_at ? null : answered.message,
          deleted_at: answered.deleted_at,
          sender_name: senderOf(answered, records)?.member.name ?? '',
        }
      : null,
    is_file: row.file_path !== null && !row.deleted_at,
    sender: sender?.member.name ?? '',
    sender_name: sender?.member.name ?? '',
    user: sender ? { id: sender.user.id, name: sender.user.name, image_url: sender.user.image_url } : null,
    sender_company_user: sender
      ? {
          resolved_name: sender.member.name,
          name: sender.member.name,
          color: sender.member.color,
          image_url: sender.user.image_url,
          last_active_at: sender.member.last_active_at,
          user: { name: sender.user.name, image_url: sender.user.image_url },
        }
      : null,
  };
}

const WITHOUT_WORDS = {
  message: '',
  metadata: null,
  file_path: null,
  file_type: null,
  file_name: null,
  thumbnail: null,
  attachments: [],
  reactions: {},
} satisfies Partial<ChatMessage>;

function senderOf({ company_user_id }: MessageRow, { companyUsers, users }: Records) {
  const member = companyUsers.find(({ id }) => id === company_user_id);
  const user = users.find(({ id }) => id === member?.user_id);
  return member && user && { member, user };
}
