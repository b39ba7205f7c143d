import type { ChatMessage, ChatType, DirectChat } from '#core/records/chat.ts';

export interface DirectChatRow extends Pick<DirectChat, 'id' | 'type' | 'name' | 'created_at'> {
  readonly members: readonly number[];
}

export interface ChatRoom extends Chat {
  readonly room_type: number;
}

/** How far a member has read one room of a chat. */
export interface ChatPlaceRow extends ChatRoom {
  readonly company_user_id: number;
  /** Only there can messages be unread. People also read rooms of which they do not want to hear. */
  readonly follows: boolean;
  /** None: nothing seen yet. */
  readonly last_seen_message_id: string | null;
  readonly last_seen_at: string | null;
  /** How far the others see that the member has come, once that differs: a chat can be marked as read unseen. */
  readonly shown_message_id?: string | null;
  /** Messages after that one which were read by themselves. */
  readonly also_read?: readonly string[];
}

export interface ChatPinRow {
  readonly company_user_id: number;
  readonly chat_type: ChatType | 'group';
  readonly chat_id: string;
  /** None: the whole chat. */
  readonly room_type: number | null;
}

export interface ChatRecords {
  messages: MessageRow[];
  directChats: DirectChatRow[];
  chatPlaces: ChatPlaceRow[];
  chatPins: ChatPinRow[];
  messageReports: MessageReportRow[];
}

/** Somebody found a message wrong or out of place. */
export interface MessageReportRow {
  readonly id: number;
  readonly message_id: string;
  readonly company_user_id: number;
  readonly reason: string;
  readonly created_at: string;
}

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
  readonly room_type: number;
  /** It was said with that client, and is in the team's room since the chat went to another one. */
  readonly former_client_id?: string | undefined;
}

export interface Chat {
  readonly chat_type: ChatType;
  readonly chat_id: string;
}
