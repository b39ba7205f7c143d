import type { ChatMessage, RoomId } from '#core/records/chat.ts';
import type { CompanyUser } from '#core/records/person.ts';

/** Somebody who reads a room, or can be mentioned there. `id` is the company user's. */
export interface ChatPerson extends Pick<
  CompanyUser,
  'id' | 'name' | 'status' | 'company_id' | 'user_role' | 'is_client_user' | 'color' | 'image_url'
> {
  /** What they are on the task: "owner", "assigned", "manager" or "reviewer". */
  readonly task_role?: string | undefined;
  /** The chat tells them; they asked it not to when it is false. */
  readonly notify_messages?: boolean | undefined;
  /** Lower ones are offered first for a mention. */
  readonly _mentionRank?: number;
  /** An owner of the company who is not on the project. */
  readonly _isNonMemberAdmin?: boolean;
}

/** Somebody who is typing, as the realtime server names them. */
export interface TypingUser {
  readonly userId: number | string;
  readonly userName: string;
  readonly userColor?: string | null;
}

/** A message as a conversation shows it: also while it is on its way, and when it was not taken. */
export interface ShownMessage extends ChatMessage {
  /** None: the server has it. */
  readonly delivery?: 'sending' | 'not sent';
}

/** One room of a conversation, and its tab. Compare rooms by `sameId`: types come as numbers and as text. */
export interface ChatRoom {
  readonly roomType: RoomId;
  readonly name: string;
  /** Oldest first. */
  readonly messages: readonly ShownMessage[];
  readonly users: readonly ChatPerson[];
  readonly typingUsers?: readonly TypingUser[];
  readonly unreadCount?: number;
  /** Unread messages that do not count, such as those of bots. */
  readonly quietCount?: number;
  /** Of a client without a company: the rooms of all of these have the same type. */
  readonly clientId?: string | undefined;
  /** The chat has lost it, or the person their place in it: what they have begun there can't be sent. */
  readonly isClosed?: boolean;
  /** The room with support. */
  readonly isTicket?: boolean;
  readonly ticketCreatorId?: string | null;
}
