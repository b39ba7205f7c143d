/*
 * Puts together the drawer of chats and the views that open beside it. Filters feed the lists,
 * lists and filters feed the search, and all three feed the sections, which are then drawn, paged
 * and watched for typing. The scrolling box is shared by paging, lists and search hits, while pins
 * and typing reach the rows through context. A chat that is opened is shown by `OpenView` for
 * projects and invoices, or by `OpenDirectChat` for direct and group chats.
 */
import { type KeyboardEvent, useContext, useEffect, useId, useMemo, useState } from 'react';
import { useChatViewer } from '#components/chat/chatViewer.ts';
import { openChat } from '#components/chat/list/openChat.ts';
import { useTypingByRoom } from '#components/chat/typing/useTypingByRoom.ts';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { SearchField } from '#ui/forms/SearchField.tsx';
import { preload } from '#ui/loading/onDemand.tsx';
import { views } from '../../../views.ts';
import { OpenView } from '../../OpenView.tsx';
import { OpenDirectChat } from '../direct/OpenDirectChat.tsx';
import { useChatLists } from '../lists/useChatLists.ts';
import { useChatSearch } from '../lists/useChatSearch.ts';
import { useChatSections } from '../lists/useChatSections.ts';
import { NewChatModal } from '../newChat/NewChatModal.tsx';
import { useNewChat } from '../newChat/useNewChat.ts';
import { ChatRowsContext } from './chatRowsContext.ts';
import { ChatSectionList } from './ChatSectionList.tsx';
import { ChatTabs } from './ChatTabs.tsx';
import { DrawerEdge } from './DrawerEdge.tsx';
import { DrawerHead } from './DrawerHead.tsx';
import { FilterPanel } from './FilterPanel.tsx';
import { Notice } from './Notice.tsx';
import { Placeholders } from './Placeholders.tsx';
import { SearchHits } from './SearchHits.tsx';
import { Switches } from './Switches.tsx';
import { useChatFilters } from './useChatFilters.ts';
import { useFoldedSections } from './useFoldedSections.ts';
import { useOpenedToday } from './useOpenedToday.ts';
import { usePaging } from './usePaging.ts';
import { useReadAll } from './useReadAll.ts';

/** Up to so many chats are drawn whole; of more, what is in view. */
const MOST_WHOLE = 100;

/** Every chat that the person can follow, and what is new there. */
export default function ChatsDrawer() {
  const store = useContext(StoreContext)!;
  const { isGuest } = useChatViewer();
  const { filters, change, toggleOlder } = useChatFilters(isGuest);
  const { folded, toggle: fold } = useFoldedSections();
  const [isFilterOpen, setIsFilterOpen] = useState(false);
  // They tie the filter button and the tabs to the panels they control.
  const [filterId, listId] = [useId(), useId()];
  // State and not a ref, because setting it renders again: paging and lists get null at first and
  // the element right after it is mounted.
  const [box, setBox] = useState<HTMLDivElement | null>(null);

  // The order of these calls matters, as each one takes results of those before it.
  const lists = useChatLists(filters);
  const search = useChatSearch(filters, lists);
  const shown = useChatSections(lists, filters, search, useOpenedToday());
  const onScroll = usePaging(box, lists, shown);
  const { readAll, readBots } = useReadAll();
  const newChat = useNewChat(lists);
  // `useAddMembers` raises this when adding people has made a new group.
  usePageEvent('chatUpdated', async ({ id }) => {
    // Awaited before opening, so that `OpenDirectChat` can find the new group among its chats;
    // without an entry the chat would have to load its details by itself.
    await lists.loadDirectChats();
    openChat(store, { id, chat_type: 'group' });
  });

  const { isPinned, onPinToggle, projects, invoices, direct, groups } = lists;
  // Split by what opens them: these go to `OpenView`, the direct and group chats below to
  // `OpenDirectChat`.
  const known = useMemo(() => [...projects, ...invoices], [projects, invoices]);
  const people = useMemo(() => [...direct, ...groups], [direct, groups]);
  const typing = useTypingByRoom(shown.rooms);
  // Memoized, because a new object would render each row that reads the context again whenever the
  // drawer renders, such as on a key typed into the search.
  const rows = useMemo(() => ({ isPinned, onPinToggle, typing }), [isPinned, onPinToggle, typing]);

  const { notice } = shown;
  // As long as the task chats are pending, placeholders are drawn, sections without groups or
  // failure are held back and the views aren't loaded ahead.
  const isStarting = lists.pending.has('tasks');
  // Loaded ahead, so that nothing flickers when a chat gives way to one of another kind.
  useEffect(() => {
    // The effect runs again when the task chats are in, so the code of the views doesn't compete
    // with them.
    if (isStarting) return;
    const { task, project, invoice } = views;
    const loads = [task && preload(task), project && preload(project), invoice && preload(invoice)];
    void Promise.all(loads).catch(() => {}); // shown when one is opened
  }, [isStarting]);
  // Headers without chats would be pushed about while the lists come in.
  const sections = shown.sections.filter(({ groups: some, failure }) => !isStarting || some.length > 0 || failure);
  // Counts chats across all sections shown, folded ones included, but no day headings. Lists of 60
  // and 50 make 110, which is over the limit, so both get a `wholeUpTo` of 0; with 100 or fewer it
  // stays undefined.
  const count = sections.flatMap(({ groups }) => groups.flatMap(({ entries }) => entries)).length;

  return (
    <div className="tlm-drawer relative h-full">
      <DrawerEdge />
      <DrawerHead
        onReload={lists.loadTaskChats}
        onReadAll={() => void readAll()}
        onNewChat={newChat.open}
        isFiltering={filters.project !== undefined || filters.unreadOnly || filters.status !== undefined}
        panelId={isFilterOpen ? filterId : undefined}
        onToggleFilter={() => setIsFilterOpen(!isFilterOpen)}
      />
      <SearchField
        className="mx-4 flex-none"
        label="Search chats"
        placeholder="Search chats by name, project, client..."
        text={filters.search}
        onChange={(text) => change({ search: text })}
      />
      <Switches filters={filters} onChange={change} visibility={lists.visibility} onReadBots={() => void readBots()} />
      {isFilterOpen && <FilterPanel id={filterId} filters={filters} onChange={change} />}
      <ChatTabs tab={filters.tab} isGuest={isGuest} onChoose={(tab) => change({ tab })} panelId={listId} />
      {lists.isReloading && <div className="tlm-chats-busy" />}
      {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- the arrow keys lead through the rows */}
      <div
        ref={setBox}
        id={listId}
        role="tabpanel"
        aria-label="Chats"
        tabIndex={-1}
        className="tlm-scrollbar min-h-0 flex-1 overflow-y-auto px-2 pt-1 pb-4 focus:outline-none"
        onScroll={onScroll}
        onKeyDown={moveBetweenRows}
      >
        <ChatRowsContext value={rows}>
          {sections.map((section) => (
            <ChatSectionList
              key={section.key}
              section={section}
              isFolded={section.key !== 'merged' && folded[section.key] === true}
              onFold={fold}
              onOlder={toggleOlder}
              box={box}
              wholeUpTo={count > MOST_WHOLE ? 0 : undefined}
            />
          ))}
          {isStarting && <Placeholders count={8} />}
          {lists.isLoadingMore && <Placeholders count={2} />}
          <SearchHits search={search} box={box} />
        </ChatRowsContext>
        {lists.isLoadingDirect && !isStarting && people.length === 0 && (
          <Placeholders count={2} text="Loading messages..." />
        )}
        {notice && <Notice notice={notice} search={filters.search} />}
      </div>
      <NewChatModal {...newChat.dialog} />
      <OpenView position="attached" entries={known} />
      <OpenDirectChat chats={people} />
    </div>
  );
}

/** The arrow keys lead from one chat to the next, across all lists. */
function moveBetweenRows(event: KeyboardEvent<HTMLElement>) {
  // Any other key gives undefined and is left to the browser.
  const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
  // Null when the focus is on something else in the box, such as a section's header; the arrows
  // then scroll as usual.
  const row = (event.target as Element).closest('.tlm-chat-row');
  if (!step || !row) return;
  // Read anew from the page on each key press, in document order, so it spans all lists but holds
  // only rows that are drawn at the moment.
  const all = [...event.currentTarget.querySelectorAll('.tlm-chat-row')];
  // Keeps the box from scrolling as well, also at either end.
  event.preventDefault();
  // From the first row, ArrowUp asks for index -1, which is undefined, so the focus stays where it
  // is; the same holds past the last row.
  all[all.indexOf(row) + step]?.querySelector<HTMLElement>('.tlm-chat-open')!.focus();
}
