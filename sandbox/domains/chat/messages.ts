import { randomUUID } from 'node:crypto';
import { AI_ROOM, type ChatAttachment, type ChatMessage, SUPPORT_ROOM } from '#core/records/chat.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { Records } from '../../records.ts';
import { type ChatRoom, setPlace } from './chatPlaces.ts';
import type { MessageRow } from './chatRecords.ts';
import { conversation, type Line } from './conversation.ts';

/** Puts what somebody writes into a room, with which he or she has read it all. */
export function addMessage(
  room: ChatRoom,
  text: string,
  more: Partial<MessageRow>,
  { records, me, clock }: Pick<Call, 'records' | 'me' | 'clock'>,
): MessageRow {
  const { chat_type, chat_id, room_type } = room;
  // Pages and marks go by this time, so no two messages of a chat may share it.
  const timestamp = Math.max(
    clock.now().getTime(),
    ...records.messages
      .filter((row) => row.chat_type === chat_type && row.chat_id === chat_id)
      .map((row) => row.timestamp + 1),
  );
  const details = { id: randomUUID(), timestamp, created_timezone: me.timezone, ...more };
  const line: Line = [serverTime(new Date(timestamp)), me.id, text, details];
  const [message] = conversation({ chat_type, chat_id }, room_type, 0, [line]) as [MessageRow];
  records.messages.push(message);
  if (message.type === null) setPlace(room, me.id, message.id, { records, clock });
  return message;
}

/** The files that a page sends with a message. */
export function sentFiles({ sent }: Pick<Call, 'sent'>): ChatAttachment[] {
  const files = Array.isArray(sent.attachments) ? (sent.attachments as ChatAttachment[]) : [];
  return files.map((file) => ({ ...file, file_path: file.url }));
}

/** A message as answers carry it. What was deleted keeps its place without its words. */
export function messageRecord(row: MessageRow, { records, me }: Pick<Call, 'records' | 'me'>): ChatMessage {
  const { chat_type, chat_id: _chat, ...message } = row;
  const sender = senderOf(row, records);
  // Whoever reads this room may not read the others.
  const answered = records.messages.find(
    (other) => other.id === row.reply_to_id && other.chat_id === row.chat_id && other.room_type === row.room_type,
  );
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
