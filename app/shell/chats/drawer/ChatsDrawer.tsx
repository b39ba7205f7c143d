import { type KeyboardEvent, useContext, useId, useMemo, useState } from 'react';
import { chatRoomKey } from '#components/chat/list/chatRoomKey.ts';
import { openChat } from '#components/chat/list/openChat.ts';
import { useTypingByRoom } from '#components/chat/typing/useTypingByRoom.ts';
import { AvatarSkeleton } from '#components/people/AvatarSkeleton.tsx';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useChatLists } from '../lists/useChatLists.ts';
import { ChatRowsContext } from './chatRows.ts';
import { ChatSectionList } from './ChatSectionList.tsx';
import { ChatTabs } from './ChatTabs.tsx';
import { DrawerEdge } from './DrawerEdge.tsx';
import { DrawerHead } from './DrawerHead.tsx';
import { FilterPanel } from './FilterPanel.tsx';
import { NewChatModal } from './NewChatModal.tsx';
import { plainSections } from './plainSections.ts';
import { SearchLine } from './SearchLine.tsx';
import { Switches } from './Switches.tsx';
import { useChatFilters } from './useChatFilters.ts';
import { useFoldedSections } from './useFoldedSections.ts';
import { useNewChat } from './useNewChat.ts';
import { useOpenedToday } from './useOpenedToday.ts';
import { useReadAll } from './useReadAll.ts';

/** Up to so many chats are drawn whole; of longer lists what is in view. */
const MOST_WHOLE = 100;

/** Every chat that the person can follow, and what is new there. */
export default function ChatsDrawer() {
  const store = useContext(StoreContext)!;
  const isGuest = useSelect('userData', (userData) => userData?.role === 'guest_user');
  const companyId = useSelect('userData', (userData) => userData?.companyUser.company_id);
  const { filters, change, toggleOlder } = useChatFilters();
  const { folded, toggle: fold } = useFoldedSections();
  const [isFilterOpen, setIsFilterOpen] = useState(false);
  const [filterId, listId] = [useId(), useId()];
  const [box, setBox] = useState<HTMLDivElement | null>(null);

  const lists = useChatLists(filters);
  useOpenedToday();
  const { readAll, readBots } = useReadAll();
  const newChat = useNewChat(lists);
  usePageEvent('chatUpdated', async ({ id }) => {
    await lists.loadDirectChats();
    openChat(store, { id, chat_type: 'group' });
  });

  const { isPinned, onPinToggle } = lists;
  const { sections } = plainSections(lists);
  const all = useMemo(
    () => [lists.tasks, lists.projects, lists.direct, lists.groups, lists.invoices, lists.timers, lists.pins].flat(),
    [lists],
  );
  const rooms = useMemo(() => all.map((entry) => chatRoomKey(entry, companyId)), [all, companyId]);
  const typing = useTypingByRoom(rooms);
  const rows = useMemo(() => ({ isPinned, onPinToggle, typing }), [isPinned, onPinToggle, typing]);
  const count = sections.reduce((sum, section) => sum + section.count, 0);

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
      <SearchLine text={filters.search} onChange={(search) => change({ search })} />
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
              wholeUpTo={count > MOST_WHOLE ? 0 : MOST_WHOLE}
            />
          ))}
        </ChatRowsContext>
        {lists.isLoadingFirst && (
          <div aria-busy="true" className="grid gap-2 px-2 py-1">
            {Array.from({ length: 8 }, (_, at) => (
              <AvatarSkeleton key={at} width="100%" height={28} />
            ))}
          </div>
        )}
      </div>
      <NewChatModal {...newChat.dialog} />
    </div>
  );
}

/** The arrow keys lead from one chat to the next, across all lists. */
function moveBetweenRows(event: KeyboardEvent<HTMLElement>) {
  const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
  const row = (event.target as Element).closest('.tlm-chat-row');
  if (!step || !row) return;
  const all = [...event.currentTarget.querySelectorAll('.tlm-chat-row')];
  event.preventDefault();
  all[all.indexOf(row) + step]?.querySelector<HTMLElement>('.tlm-chat-open')!.focus();
}
