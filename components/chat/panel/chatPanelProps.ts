import type { ReactNode } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import type { ChatType, RoomId } from '#core/records/chat.ts';
import type { TaskUser } from '#core/records/task.ts';
import type { ChatTask, DueDateAction } from '../chatContext.ts';
import type { ChatPerson, ChatRoom } from '../chatRoom.ts';
import type { Conversation } from '../conversation/conversation.ts';
import type { UnreadByRoom } from './readUpTo.ts';

export interface ChatPanelProps {
  readonly entityType: ChatType;
  readonly entityId: Id;
  readonly conversation: Conversation;
  /** The rooms in the order of their tabs; keep the same list while nothing changes. */
  readonly tabs: readonly ChatRoom[];
  /** The room to show first. -1 stands for "ticket". */
  readonly defaultRoom?: RoomId | undefined;
  /** What is new in the rooms as the chat opens; without it read receipts tell. */
  readonly unread?: UnreadByRoom | 'pending' | undefined;
  /** Whether two or more rooms have tabs. */
  readonly showTabs?: boolean;
  /** Room types, as text. Without `onPinTab` tabs have no pins. */
  readonly pinnedRoomTypes?: ReadonlySet<string>;
  readonly onPinTab?: ((room: RoomId, pinned: boolean) => void) | undefined;

  /** Offered after "@"; everybody in the company when it is empty. */
  readonly mentionableUsers?: readonly ChatPerson[];
  /** Further people whom a message may reach. */
  readonly projectMembers?: readonly ChatPerson[];
  /** Whose read receipts are asked for besides. */
  readonly assignedUserIds?: readonly number[];

  /** Of task chats. */
  readonly taskData?: ChatTask | undefined;
  /** Who is on the task is known. */
  readonly taskMembershipReady?: boolean;
  readonly onFollowTask?: (taskUsers: readonly TaskUser[]) => void;
  readonly onDueDateAction?: DueDateAction;

  /** Without it the task's view opens. */
  readonly onTaskClick?: (taskId: string) => void;
  /** Without it the project is edited. */
  readonly onProjectClick?: (projectId: string) => void;

  readonly headerContent?: ReactNode;
  readonly placeholder?: string;
  readonly autoFocusInput?: boolean;
  /** Where this browser keeps the width that people drag the panel to; without it the panel fills its place. */
  readonly storageKey?: string | undefined;
  /** Pixels. */
  readonly width?: number;
  readonly minWidth?: number;
  readonly maxWidth?: number;
}
