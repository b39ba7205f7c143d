import type { MentionCandidate } from '#components/editor/RichTextEditor.tsx';
import type { Id } from '#core/lib/sameId.ts';
import type { ChatMessage, ChatType, RoomId } from '#core/records/chat.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { TaskUser } from '#core/records/task.ts';
import type { ChatTask } from '../chatContext.ts';
import type { ChatPerson, ChatRoom, ShownMessage } from '../chatRoom.ts';
import type { Conversation } from '../conversation/conversation.ts';
import type { ChatPanelProps } from '../panel/chatPanelProps.ts';
import type { LinkPreview } from './linkPreviews.ts';

/** A room as the view around the panel has it. */
export interface RichRoom extends Pick<ChatRoom, 'name' | 'users' | 'isTicket' | 'isClosed' | 'clientId'> {
  readonly id: RoomId;
  /** Oldest first. */
  readonly messages: readonly ShownMessage[];
}

/** A file, picture or link that went with a message. */
export interface SentFile {
  /** MIME type, or "link". */
  readonly type: string;
  readonly file_path: string;
  readonly thumbnail_path: string | null;
  readonly name: string | null;
  readonly preview: string | null;
  /** Of uploaded files: the same however often the file is sent, to serve as its message's id. */
  readonly token?: string;
}

type Answer = ServiceResult<object>;
/** An answer that the panel tells when it is a failure; or false for a failure that was told. */
export type Outcome = Answer | boolean | void;

/**
 * The panel owns no message: the view around it has them, and makes every change. Only texts on their way, and refused ones,
 * are the panel's. On top of `useConversation`, `richMessages` sends them.
 */
export interface RichChatPanelProps {
  readonly chatType?: ChatType;
  /** The task, invoice or ticket that the chat belongs to. */
  readonly taskId: Id;
  readonly projectId?: string | null | undefined;
  /** The task's owner, a company user. */
  readonly ownerId?: number | null | undefined;
  readonly taskData?: ChatTask | undefined;
  /** Takes the function that a state's setter takes. */
  readonly setTaskData?: (change: <Task extends ChatTask>(task: Task) => Task) => void;
  /** Company users who are on the task. */
  readonly assigned?: readonly number[];

  /** The rooms; without any there are "internal", "external" and, for a support ticket, "ticket". */
  readonly tabs?: readonly RichRoom[];
  readonly internalMessages?: readonly ShownMessage[];
  readonly messages?: readonly ShownMessage[];
  readonly internalUsers?: readonly ChatPerson[];
  readonly externalUsers?: readonly ChatPerson[];
  readonly internalTabName?: string;
  readonly externalTabName?: string;
  readonly isSupportTicket?: boolean;
  readonly ticketMessages?: readonly ShownMessage[];
  readonly ticketUsers?: readonly ChatPerson[];
  /** The room on show, else the first one. */
  readonly chatRoom?: RoomId | undefined;
  readonly setChatRoom?: (room: RoomId) => void;
  /** Never shows the rooms' tabs. */
  readonly isSupportTicketModal?: boolean;

  /** Company users who see a client's room alone. */
  readonly guestUserIds?: readonly Id[];
  readonly mentionUsers?: readonly MentionCandidate[];
  /** What is new in the rooms as the chat opens; without it a room opens at its end. */
  readonly unread?: ChatPanelProps['unread'];
  readonly fetchLoading?: boolean;
  readonly hasMore?: boolean;
  /** Puts older messages in front of a room's; its reader has come to the top. */
  readonly onLoadMore?: (room: RoomId) => Promise<Outcome> | void;
  /** The person has read a room to its end. */
  readonly markRead?: (room: RoomId) => void;
  /** For messages that came to the conversation in another way, and were not sent. */
  readonly resend?: Conversation['resend'];
  readonly discard?: Conversation['discard'];
  readonly tick?: Conversation['tick'];

  /**
   * `id` stays the same when a refused text goes again, so that it need not be there twice. `client` is the room's by the
   * time of writing.
   */
  readonly onCreateTextMessage: (
    html: string,
    previews: readonly LinkPreview[],
    room: RoomId,
    id: ChatMessage['id'],
    client?: string,
  ) => Promise<Answer>;
  readonly onCreateFileMessage: (file: SentFile, room: RoomId, client?: string) => Promise<Answer>;
  /** What went with a message, once that is sent. */
  readonly onUploadFiles?: (files: readonly SentFile[]) => Promise<unknown> | void;
  /** Stores what is being written; an empty text once it is sent. */
  readonly onCreateDraftMessage?: (html: string) => Promise<unknown> | void;
  readonly prevDraftMessage?: string | null | undefined;
  /** Without it messages can't be edited. */
  readonly updateMessage?: (message: ShownMessage) => Promise<Outcome> | void;
  /** Without it messages can't be deleted. */
  readonly deleteMessage?: (message: ShownMessage) => Promise<Outcome> | void;
  /** The person follows the task now; without it `setTaskData` takes the people. */
  readonly onFollowTask?: (taskUsers: readonly TaskUser[]) => void;
  /** Adds a company user to the task. */
  readonly onAssignUsers?: (id: number) => unknown;

  /** Adds a message to the internal room. */
  readonly setInternalMessages?: (message: ChatMessage) => void;
  readonly setIsSystemChange?: (isChanged: true) => void;
  /** "updating" while the due date is being changed, then an empty text. */
  readonly onLoading?: (text: string) => void;
  /** Takes the function that a state's setter takes. */
  readonly setNumOfComments?: (change: (count: number) => number) => void;
}
