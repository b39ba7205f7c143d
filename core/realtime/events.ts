import type { Id } from '../lib/sameId.ts';
import type { Amount } from '../records/amount.ts';
import type { ChatMessage, ReadReceipt, RoomId } from '../records/chat.ts';
import { type Contract, contract, type ContractUsage, contractUsage } from '../records/contract.ts';
import { maybe, needed, record } from '../records/record.ts';
import type { Timer } from '../records/timer.ts';

/** A list, which may arrive as a record of its elements. */
type Listed<Element> = readonly Element[] | Readonly<Record<string, Element>>;

/** User ids. */
export type People = Listed<Id>;

/** What the server pushes as "chat-message". */
export interface ChatMessagePush {
  readonly data: ChatEvent;
}

/** What the server pushes as "timer-update". */
export interface TimerPush {
  readonly timer?: Timer;
}

/** One event. Its `item_type` says which of the fields it has; a missing one counts as empty. */
export interface ChatEvent extends Partial<Omit<ChatMessage, 'message' | 'user'>>, ContractUsage {
  readonly item_type: string;
  /** Whom the event concerns. */
  readonly users_list?: People;
  readonly users_to_notify?: People;
  /** Who caused it. */
  readonly user?: { readonly id?: Id; readonly user_id?: Id } | null;

  readonly task_id?: string;
  readonly project_id?: string | null;
  readonly invoice_id?: string;
  readonly chat_id?: Id;
  readonly chat_type?: string;
  readonly contract_id?: Id;
  readonly message_id?: string;
  readonly last_seen_message_id?: string;

  readonly title?: string;
  /** Of the task that a message belongs to. */
  readonly task_title?: string;
  readonly task_status?: string;
  /** HTML or text; the whole message in direct chats. */
  readonly message?: string | Partial<ChatMessage> | null;
  /** An address within the app. */
  readonly link?: string;
  readonly createdAt?: string;

  readonly roomType?: RoomId;
  readonly system_type?: string | null;
  readonly isFile?: boolean;
  readonly filePath?: string | null;
  readonly fileType?: string | null;
  readonly total_unread_messages?: Amount;
  readonly total_unread_messages_list?: Listed<UnreadCounts>;

  readonly contract?: Contract;
  readonly action?: string;

  // Records as JSON text.
  readonly value?: string;
  readonly new_task?: string;
  readonly updated_task?: string;
  readonly task_user?: string;
}

export const chatEvent = record<ChatEvent>({
  ...contractUsage.fields,
  item_type: needed,
  contract: maybe(contract),
});

/** What one member has not read. */
export interface UnreadCounts {
  readonly company_user_id: Id;
  readonly total_unread_messages?: Amount;
  readonly task_num_unread_messages?: Amount;
  readonly task_has_quiet_unread?: boolean;
  /** The message itself does not count, such as a bot's. */
  readonly message_is_quiet?: boolean;
}

/** A message that has just arrived in the chat of a task, project or invoice. */
export interface LiveMessage extends ChatEvent {
  /** Of the task, for the signed-in person. */
  readonly num_unread_messages?: number;
  /** Milliseconds. */
  readonly _receivedAt: number;
}

export interface LiveDirectMessage extends ChatEvent {
  /** Milliseconds. */
  readonly receivedAt: number;
}

export interface LiveDeletion extends ChatEvent {
  /** Milliseconds. */
  readonly _receivedAt: number;
}

/** Somebody has read a chat as far as `last_seen_message_id`. */
export interface LiveReceipt extends ChatEvent {
  /** The reader. */
  readonly user?: (ChatEvent['user'] & Partial<ReadReceipt['user']>) | null;
  /** Milliseconds. */
  readonly receivedAt: number;
}
