import type { LiveRoom } from '#components/chat/typing/liveRoom.ts';
import type { Id } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import type { Project } from '#core/records/project.ts';
import type { ChatVisibility } from '#core/records/settings.ts';

/** The lists of the chats drawer, in their order. */
export type SectionKey = 'starred' | 'direct' | 'groups' | 'projects' | 'invoices' | 'timers' | 'tasks';
export type ChatTab = 'sections' | 'all' | Exclude<SectionKey, 'starred'>;

/** What narrows the lists. */
export interface ChatFilters {
  readonly tab: ChatTab;
  readonly search: string;
  readonly unreadOnly: boolean;
  /** Also chats in which only a bot wrote; counts while `unreadOnly` is on. */
  readonly bots: boolean;
  readonly project: Project | undefined;
  readonly status: 'completed' | 'closed' | undefined;
  /** Lists that show what is older than a week. */
  readonly showsOlder: ReadonlySet<SectionKey>;
}

/** What takes part in the requests for the lists. */
export type ListFilters = Pick<ChatFilters, 'project' | 'status' | 'unreadOnly' | 'bots'>;

/** One list of the drawer, ready to be drawn. */
export interface ChatSection {
  readonly key: SectionKey | 'merged';
  /** None: it has no header and cannot be folded. */
  readonly title?: string;
  /** Shown beside the title when it is above 0. */
  readonly count: number;
  readonly groups: readonly ChatGroup[];
  /** In place of the entries when there are none. */
  readonly emptyText?: string | undefined;
  readonly hasOlder: boolean;
  readonly showsOlder: boolean;
  /** In place of what is missing when the list could not be loaded. */
  readonly failure?: Failure | undefined;
}

interface Failure {
  readonly text: string;
  readonly retry: () => unknown;
}

export interface ChatGroup {
  /** "Yesterday"; none for today and for lists without dates. */
  readonly label?: string | undefined;
  readonly entries: readonly ChatEntry[];
}

/** All that the filters leave, in the order of the tab. */
export interface ShownChats {
  readonly sections: readonly ChatSection[];
  /** Nothing fits: the search text, or "unread only". */
  readonly notice?: 'nothing found' | 'nothing unread' | undefined;
  /** Of all lists, whatever the filters leave: for `useTypingByRoom`. The same while they are the same. */
  readonly rooms: readonly LiveRoom[];
}

/** What the server finds beyond the lists that are loaded. */
export interface ChatSearch {
  /** "Tasks", "Projects" and "Invoices", as far as the tab shows them and there are any. */
  readonly groups: readonly (ChatGroup & { readonly label: string })[];
  readonly isSearching: boolean;
  readonly hasMore: boolean;
  readonly loadMore: () => void;
  readonly failure: Failure | undefined;
}

/** The lists as they are loaded and kept current, narrowed by "Mine" alone. */
export interface ChatLists {
  readonly tasks: readonly ChatEntry[];
  readonly direct: readonly ChatEntry[];
  readonly groups: readonly ChatEntry[];
  readonly projects: readonly ChatEntry[];
  readonly invoices: readonly ChatEntry[];
  readonly timers: readonly ChatEntry[];
  /** Pinned chats and rooms, as entries. */
  readonly pins: readonly ChatEntry[];
  readonly isPinned: (entry: ChatEntry) => boolean;
  /** After a pin was set or taken away. */
  readonly onPinToggle: (type: string, id: Id, pinned: boolean, room?: RoomId) => void;
  /** Lists that have not been there yet: nobody knows whether they are empty. */
  readonly pending: ReadonlySet<SectionKey>;
  readonly failures: ReadonlyMap<SectionKey, string>;
  readonly retry: (list: SectionKey) => void;

  /** The page's very first load. */
  readonly isLoadingFirst: boolean;
  /** The first page of task chats is asked for again. */
  readonly isReloading: boolean;
  readonly isLoadingDirect: boolean;
  readonly isLoadingMore: boolean;
  readonly hasMore: boolean;
  /** To be called whenever the end of the list is in view, also when it is too short to scroll. */
  readonly loadMore: () => void;
  readonly loadTaskChats: () => void;
  /** Resolves once new direct and group chats are in their lists. */
  readonly loadDirectChats: () => Promise<void>;

  readonly visibility: {
    readonly mode: ChatVisibility;
    readonly isSaving: boolean;
    readonly toggle: () => void;
  };
}
