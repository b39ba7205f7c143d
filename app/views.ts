import type { UnreadByRoom } from '#components/chat/panel/readUpTo.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import type { Id } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import type { CurrentView } from '#core/store/state.ts';
import type { Parts } from '#ui/loading/onDemand.tsx';

interface ViewProps {
  readonly position: CurrentView['position'];
  /** The chat room to show first. */
  readonly initialRoom: RoomId | undefined;
  readonly onClose: () => void;
}

/** `…Info` is the entry of the view's chat in the list of chats; none until the list is loaded. */
export interface ViewPropsByType {
  readonly task: ViewProps & {
    readonly taskId: Id;
    readonly taskInfo: ChatEntry | undefined;
    /** What was new when the person chose the chat in a list, which counts as read since. */
    readonly unread?: UnreadByRoom | undefined;
  };
  readonly project: ViewProps & { readonly projectId: Id; readonly projectInfo: ChatEntry | undefined };
  readonly invoice: ViewProps & { readonly invoiceId: Id; readonly invoiceInfo: ChatEntry | undefined };
  readonly timer: ViewProps & {
    readonly timerId: Id;
    /** Else it is for its time. */
    readonly isForChat: boolean;
  };
}

/** What opens over a page or beside the list of chats. */
export const views: Parts<ViewPropsByType> = {
  task: () => loadOnDemand(() => import('./shell/chats/task/TaskChatDrawer.tsx')),
  project: () => loadOnDemand(() => import('./shell/chats/project/ProjectChatDrawer.tsx')),
  invoice: () => loadOnDemand(() => import('./shell/chats/invoice/InvoiceChatDrawer.tsx')),
  timer: () => loadOnDemand(() => import('./shell/chats/timer/TimerChatDialog.tsx')),
};
