import type { ChatAttachment, ChatMessage, RoomId } from '#core/records/chat.ts';
import type { NewTaskMessage } from '#core/services/taskMessages.ts';
import type { ShownMessage } from '../chatRoom.ts';

/** What formatted messages have besides their text. */
export type MessageDetails = Pick<
  NewTaskMessage,
  'client_id' | 'thread_id' | 'company_user_id' | 'metadata' | 'is_file' | 'file_path' | 'file_type' | 'thumbnail'
>;

/** What somebody sends at once. */
export interface MessageDraft {
  /** Where its writer has given it one. Task chats store each id once. */
  readonly id?: ChatMessage['id'];
  readonly text: string;
  /** The message that it answers. */
  readonly replyTo?: ShownMessage | undefined;
  /** Uploaded files. */
  readonly attachments?: readonly ChatAttachment[];
  readonly details?: MessageDetails | undefined;
}

/**
 * The messages of one chat and all that is done with them. Its functions never reject: they tell what failed by a toast,
 * put back what they showed too early, and resolve to whether the server took it. They stay the same for the same chat.
 */
export interface Conversation {
  /** The first page is on its way. */
  readonly isLoading: boolean;
  /** Why there is no first page; none once there is one. */
  readonly failure: LoadFailure | undefined;
  /** Asks for the first page again, after a failure. */
  readonly reload: () => void;

  /**
   * What is held of each room, by its type as text, oldest first, with what is being sent and what was not taken. The
   * list of a room, and each message, stays the same record while it is the same.
   */
  readonly messages: ReadonlyMap<string, readonly ShownMessage[]>;
  /** Live messages that have come to other rooms than the one on show since the conversation opened, by room. */
  readonly unread: ReadonlyMap<string, number>;

  /** Whether the server may have older messages of a room. */
  readonly hasOlder: (room: RoomId) => boolean;
  readonly isLoadingOlder: boolean;
  /** Resolves once the older page is in `messages`; false after a failure, which has been told. */
  readonly loadOlder: (room: RoomId) => Promise<boolean>;

  /** Shows the message at once. One that the server doesn't take stays in its place as "not sent", also after a reload. */
  readonly send: (draft: MessageDraft, room: RoomId) => Promise<boolean>;
  /** Tries a message that was not sent again; the server gets it once, however often that takes. */
  readonly resend: (id: ChatMessage['id']) => Promise<boolean>;
  /** Gives up a message that was not sent. */
  readonly discard: (id: ChatMessage['id']) => void;

  /**
   * Gives a message another text. `begun` is the one that its author began with, unless that is still shown: boxes that
   * others have ticked since then stay ticked.
   */
  readonly edit: (id: ChatMessage['id'], text: string, begun?: string) => Promise<boolean>;
  /**
   * Ticks or clears the box on one line of a message, whatever others have changed in it meanwhile. None where nobody else
   * reads the messages yet.
   */
  readonly tick?: (id: ChatMessage['id'], line: number, isTicked: boolean) => Promise<boolean>;
  readonly remove: (id: ChatMessage['id']) => Promise<boolean>;
  /** Adds the person's reaction, or takes it back. None where nobody else reads the messages yet. */
  readonly react?: (id: ChatMessage['id'], emoji: string) => Promise<boolean>;
  /** The person has read a room to its end. */
  readonly markRead: (room: RoomId) => void;
}

export interface LoadFailure {
  readonly kind: 'no access' | 'not found' | 'other';
  readonly message: string;
}
