/*
 * Turns the loaded lists into the sections that the drawer draws. The filters are applied once to
 * every list, and both the plain sections and the merged one are built from what is left. All
 * sections are built whatever the tab is, because the notice that nothing was found or is unread
 * must speak for all of them; the tab picks its own afterwards. Nothing is stored between calls,
 * but the result depends on the current time.
 */
import { chatIdOf } from '#components/chat/list/chatIdOf.ts';
import { chatKey } from '#components/chat/list/chatKey.ts';
import { chatTime } from '#components/chat/list/chatTime.ts';
import { dateGroupLabel, groupStarts } from '#components/chat/list/dateGroupLabel.ts';
import { isChatOf } from '#components/chat/list/isChatOf.ts';
import { isInactiveTask } from '#components/chat/list/isInactiveTask.ts';
import { limitToRecent } from '#components/chat/list/limitToRecent.ts';
import { type ChatQuery, matchesChatSearch } from '#components/chat/list/matchesChatSearch.ts';
import { present } from '#core/lib/clock.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import type { AppState } from '#core/store/state.ts';
import type { ChatFilters, ChatGroup, ChatLists, ChatSection, ChatTab, SectionKey, ShownChats } from './chatLists.ts';

type Chats = readonly ChatEntry[];

/** Every list as rows in their order, a room each where a chat has several. */
export type ChatRows = Readonly<Record<SectionKey, Chats>>;

/** What the lists depend on besides the filters. */
export interface ListSituation extends Pick<ChatLists, 'failures' | 'retry' | 'isPinned' | 'pending'> {
  readonly query: ChatQuery | undefined;
  readonly view: Pick<NonNullable<AppState['currentView']>, 'type' | 'id'> | undefined;
  readonly directChatId: AppState['selectedDirectChatId'];
  /** By `chatKey`. */
  readonly openedToday: ReadonlySet<string>;
  readonly isGuest: boolean;
  /** The server found chats that no list holds, or has not answered yet. */
  readonly hasHits: boolean;
}

/**
 * The order of these keys is the order of the sections, and it also decides between chats of the
 * same time in the merged list.
 */
const TITLES: Readonly<Record<SectionKey, readonly [title: string, emptyText?: string]>> = {
  starred: ['Starred'],
  direct: ['Direct Messages', 'No direct messages'],
  groups: ['Group Chats', 'No group chats'],
  projects: ['Project Chats', 'No project chats'],
  invoices: ['Invoice Chats', 'No invoice chats'],
  timers: ['Timer Chats'],
  tasks: ['Task Chats', 'No task chats'],
};
const KEYS = Object.keys(TITLES) as SectionKey[];
/**
 * A tab that is not named here shows the pins and the one list of its own name.
 */
const OF_TAB: Readonly<Partial<Record<ChatTab, readonly (SectionKey | 'merged')[]>>> = {
  sections: KEYS,
  all: ['merged', 'starred'],
};

/** Shown only when something is in them. */
const ONLY_FILLED: readonly ChatSection['key'][] = ['starred', 'timers'];

/** Milliseconds. */
const DAY = 86_400_000;

/** What the filters leave of the lists, as the drawer shows it. */
export function chatSections(
  rows: ChatRows,
  filters: ChatFilters,
  situation: ListSituation,
): Omit<ShownChats, 'rooms'> {
  const { unreadOnly, bots, project, status, tab } = filters;
  const { query, view, directChatId, failures, pending } = situation;

  const isOpen = (chat: ChatEntry) =>
    isChatOf(chat, 'direct', directChatId) || (view !== undefined && isChatOf(chat, view.type, view.id));
  // Quiet messages count as unread only while `bots` is on.
  const isUnread = (chat: ChatEntry) => (chat.num_unread_messages ?? 0) > 0 || (bots && chat.has_quiet_unread === true);
  // Timer chats are matched by the project's name, all others by its id.
  const isOfProject = (chat: ChatEntry) =>
    !project || (chat.chat_type === 'timer' ? chat.project_name === project.name : sameId(chat.project_id, project.id));
  const hasStatus = (chat: ChatEntry) => {
    const { chat_type: type = 'task' } = chat;
    // The server has narrowed those of projects, which are open or closed.
    if (type !== 'task') return !status || (type === 'project' && status === 'closed');
    // A chosen status is strict and drops even the open chat if it differs. Without one, inactive
    // tasks are hidden unless they are open.
    return status ? chat.status === status : !isInactiveTask(chat) || isOpen(chat);
  };
  // Being pinned or open excuses a chat from "unread only" alone, not from the project, status or
  // search.
  const fits = (chat: ChatEntry) =>
    isOfProject(chat) &&
    hasStatus(chat) &&
    matchesChatSearch(chat, query) &&
    (!unreadOnly || isUnread(chat) || situation.isPinned(chat) || isOpen(chat));

  // Pins answer to the search alone, so project, status and "unread only" leave them in place.
  const left = new Map(
    KEYS.map((key) => [key, rows[key].filter(key === 'starred' ? (pin) => matchesChatSearch(pin, query) : fits)]),
  );
  const starts = groupStarts();

  function sectionOf(key: SectionKey): ChatSection {
    const entries = left.get(key)!;
    const [title, emptyText] = TITLES[key];
    const isWhole = key === 'starred' || key === 'tasks';
    // One switch for direct and group chats. A search shows all that it finds.
    const showsOlder = !isWhole && filters.showsOlder.has(key === 'groups' ? 'direct' : key);
    // Of one direct chat from today and three old ones, three entries remain and `hasOlder` is
    // set. The open chat is among those kept. Timers pass 0, so a list of old ones ends up empty
    // and its section disappears.
    const recent =
      isWhole || showsOlder || query ? entries : limitToRecent(entries, isOpen, key === 'timers' ? 0 : undefined);
    const failure = failures.get(key);
    // The empty text is withheld while the list is pending or older chats are held back, since "No
    // direct messages" would then be untrue. The switch for older chats is reported on the direct
    // section, not on the groups that follow it.
    return {
      key,
      title,
      count: key === 'tasks' ? 0 : recent.length,
      groups: key === 'tasks' ? groupByDate(recent, starts) : recent.length > 0 ? [{ entries: recent }] : [],
      emptyText: pending.has(key) || recent.length < entries.length ? undefined : emptyText,
      hasOlder: recent.length < entries.length,
      showsOlder: showsOlder && key !== 'groups',
      failure: failure === undefined ? undefined : { text: failure, retry: () => situation.retry(key) },
    };
  }

  /** What is new, was opened today or came within a day, of all kinds. */
  function merged(): ChatSection {
    const dayAgo = present() - DAY;
    const isOpenedToday = (chat: ChatEntry) =>
      situation.openedToday.has(chatKey(chat.chat_type ?? 'task', chatIdOf(chat)));
    // A chat without a time counts as 0 here, so it gets in only by being unread or opened today.
    // The sort below puts such a chat on top instead.
    const isTaken = (chat: ChatEntry) =>
      (chat.num_unread_messages ?? 0) > 0 || isOpenedToday(chat) || (chatTime(chat) ?? 0) > dayAgo;
    const entries = KEYS.filter((key) => key !== 'starred').flatMap((key) => left.get(key)!.filter(isTaken));
    // There is room for one message, so the first failure's text is shown, but its retry asks for
    // every failed list again.
    const failed = [...failures.keys()].filter((key) => key !== 'starred');
    return {
      key: 'merged',
      count: 0,
      groups: groupByDate(
        entries.toSorted((a, b) => (chatTime(b) ?? Infinity) - (chatTime(a) ?? Infinity)),
        starts,
      ),
      emptyText: pending.size > 0 ? undefined : 'No unread, recent, or recently-opened chats',
      hasOlder: false,
      showsOlder: false,
      failure: failed[0] && { text: failures.get(failed[0])!, retry: () => failed.forEach(situation.retry) },
    };
  }

  // A failed list counts as filled: its section stays visible, and no notice claims that nothing
  // was found.
  const isFilled = ({ groups, failure }: ChatSection) => groups.length > 0 || failure !== undefined;
  const all = KEYS.filter((key) => key !== 'invoices' || !situation.isGuest).map(sectionOf);
  // Pins stay whatever is chosen, so they say nothing of what a search or "unread only" leaves.
  const isLeft = (section: ChatSection) =>
    section.key === 'starred' ? !query && left.get('starred')!.some(isUnread) : isFilled(section);
  // Hits in a list outside the chosen tab also prevent the notice; the tab then shows its own
  // empty text.
  const isOver = pending.size === 0 && !all.some(isLeft);
  const notice = !isOver ? undefined : query ? 'nothing found' : unreadOnly ? 'nothing unread' : undefined;

  const ofTab = (OF_TAB[tab] ?? ['starred', tab]).flatMap((key) =>
    key === 'merged' ? merged() : all.filter((section) => section.key === key),
  );
  // Placeholders stand for the chats of tasks until the first of them are there.
  const known = pending.has('tasks') ? ofTab.filter(({ key }) => key !== 'merged' && key !== 'tasks') : ofTab;
  // With a notice, empty sections go, as it speaks for them. Without one they stay for their empty
  // text, except pins and timers.
  const isShown = (section: ChatSection) => isFilled(section) || !(notice || ONLY_FILLED.includes(section.key));
  // Hits from the server take back "nothing found" only after the empty sections were dropped, so
  // those do not return beside the hits.
  return {
    sections: known.filter(isShown),
    notice: situation.hasHits && notice === 'nothing found' ? undefined : notice,
  };
}

/**
 * Entries keep their given order within a group, and a group is placed by the time of its first
 * entry, so that entry should be the newest. Today's chats share the key undefined, which a Map
 * accepts like any other.
 */
function groupByDate(entries: Chats, starts: ReturnType<typeof groupStarts>): readonly ChatGroup[] {
  const groups = new Map<string | undefined, ChatEntry[]>();
  for (const chat of entries) {
    const label = dateGroupLabel(chatTime(chat), starts);
    const group = groups.get(label);
    if (group) group.push(chat);
    else groups.set(label, [chat]);
  }
  return [...groups]
    .map(([label, group]) => ({ label, entries: group }))
    .toSorted((a, b) => (chatTime(b.entries[0]!) ?? Infinity) - (chatTime(a.entries[0]!) ?? Infinity));
}
