import type { Chat, MessageRow } from './chatRecords.ts';

export type Line = readonly [sent_at: string, from: number | null, message: string, more?: Partial<MessageRow>];

/** Writes the messages of one room, numbered from `firstId` on. */
export function messageRows(chat: Chat, room_type: number, firstId: number, lines: readonly Line[]): MessageRow[] {
  return lines.map(([sent_at, company_user_id, message, more], index) => ({
    id: String(firstId + index),
    ...chat,
    room_type,
    message,
    company_user_id,
    timestamp: Date.parse(`${sent_at.replace(' ', 'T')}Z`),
    created_timezone: 'UTC',
    edited_at: null,
    deleted_at: null,
    is_bot: false,
    api_token_name: null,
    type: null,
    is_due_date: false,
    is_private: false,
    metadata: null,
    reply_to_id: null,
    file_path: null,
    file_type: null,
    file_name: null,
    thumbnail: null,
    attachments: [],
    reactions: {},
    ...more,
  }));
}
