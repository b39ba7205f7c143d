import type { ChatMessage, ChatType } from '#core/records/chat.ts';

/** A message without what follows from its sender, its room and the message that it answers. */
export interface MessageRow extends Pick<
  ChatMessage,
  | 'id'
  | 'message'
  | 'company_user_id'
  | 'timestamp'
  | 'created_timezone'
  | 'edited_at'
  | 'deleted_at'
  | 'is_bot'
  | 'api_token_name'
  | 'type'
  | 'is_due_date'
  | 'is_private'
  | 'room_type'
  | 'metadata'
  | 'reply_to_id'
  | 'file_path'
  | 'file_type'
  | 'file_name'
  | 'thumbnail'
  | 'attachments'
  | 'reactions'
> {
  readonly chat_type: ChatType;
  readonly chat_id: string;
}

export interface Chat {
  readonly chat_type: ChatType;
  readonly chat_id: string;
}

export type Line = readonly [sent_at: string, from: number | null, message: string, more?: Partial<MessageRow>];

/** Writes the messages of one room, numbered from `firstId` on. */
export function conversation(chat: Chat, room_type: number, firstId: number, lines: readonly Line[]): MessageRow[] {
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
