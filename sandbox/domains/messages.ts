/*
 * Builds the answer's form of a stored chat message by looking up its sender, the sender's user
 * and the message it replies to by their ids. Each of them may be missing: then the name is empty,
 * and the user or the quoted message null. For a deleted message, a set of blank values is laid
 * over the row's own.
 */
import { AI_ROOM, type ChatMessage, SUPPORT_ROOM } from '#core/records/chat.ts';
import type { Call } from '../call.ts';
import { serverTime } from '../clock.ts';
import type { MessageRow } from '../demo/messages.ts';

/** A message of any chat as answers carry it. What was deleted keeps its place without its words. */
export function messageRecord(row: MessageRow, { records, me }: Pick<Call, 'records' | 'me'>): ChatMessage {
  const { chat_type: _type, chat_id: _chat, ...fields } = row;
  const member = records.companyUsers.find(({ id }) => id === row.company_user_id);
  const user = records.users.find(({ id }) => id === member?.user_id);
  const answered = records.messages.find(({ id }) => id === row.reply_to_id);
  const sender = member?.name ?? '';
  // Outside invoices, a room that isn't among these is external. On an invoice room 1 is, whatever
  // the company's id.
  const ourRooms = [0, SUPPORT_ROOM, AI_ROOM, me.company_id];
  return {
    ...fields,
    ...(row.deleted_at && WITHOUT_WORDS),
    user_id: member?.user_id ?? null,
    created_at: serverTime(new Date(row.timestamp)),
    is_deleted: row.deleted_at !== null,
    is_system: row.type === 'system',
    is_support: row.room_type === SUPPORT_ROOM,
    is_external: row.chat_type === 'invoice' ? row.room_type === 1 : !ourRooms.includes(row.room_type),
    is_file: row.file_path !== null && !row.deleted_at,
    reply_to: answered
      ? {
          id: answered.id,
          message: answered.deleted_at ? null : answered.message,
          deleted_at: answered.deleted_at,
          sender_name: records.companyUsers.find(({ id }) => id === answered.company_user_id)?.name ?? '',
        }
      : null,
    sender,
    sender_name: sender,
    user: user ? { id: user.id, name: user.name, image_url: user.image_url } : null,
    sender_company_user:
      member && user
        ? {
            resolved_name: member.name,
            name: member.name,
            color: member.color,
            image_url: user.image_url,
            last_active_at: member.last_active_at,
            user: { name: user.name, image_url: user.image_url },
          }
        : null,
  };
}

/**
 * Spread after the row's fields, or the deleted words would stay in the answer. Deleted messages
 * share this one list and object, so nobody may change them in place.
 */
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
