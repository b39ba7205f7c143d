import { type LucideIcon, MessagesSquare } from 'lucide-react';
import { type Ref, useRef } from 'react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { loadWithRetries } from '#core/lib/loadWithRetries.ts';
import { whenIdle } from '#core/lib/whenIdle.ts';
import { shownView } from '#core/navigation/shownView.ts';
import { roleOf } from '#core/session/role.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { OnDemand } from '#ui/loading/onDemand.tsx';
import { usePreload } from '#ui/loading/usePreload.ts';
import { useRightTabs } from './useRightTabs.ts';

/** The page comes first. Without another try, the whole line would be gone with this part of it. */
const runningTimer = () =>
  whenIdle().then(() => loadWithRetries(() => loadOnDemand(() => import('./RunningTimer.tsx'))));

/** The line under the header that opens the drawers. */
export function TabStrip() {
  const { state, setItemFn } = useAppContext();
  const { userData, currentView, selectedDirectChatId, chatDrawerOpen, unreadNumMessages } = state;
  const isChatShown = shownView({ currentView, chatDrawerOpen }) || (chatDrawerOpen && selectedDirectChatId);
  const rightTabs = useRightTabs();
  const shownTabs = roleOf(userData) === 'guest_user' ? [] : rightTabs;
  const hasRunning = useSelect('timers', (timers) => timers.some(({ status }) => status === 'running'));
  usePreload(runningTimer); // a timer that starts is there at once
  const timerTab = useRef<HTMLButtonElement>(null);

  return (
    <div className="flex min-h-[35px] px-[14px] max-md:hidden pointer-coarse:min-h-10">
      {/* A chat beside the drawer hides its tab, not the line: the page would jump. */}
      {!isChatShown && (
        <Tab
          title="Chats"
          icon={MessagesSquare}
          isOpen={chatDrawerOpen}
          count={unreadNumMessages}
          toggle={() => setItemFn('chatDrawerOpen', (isOpen) => !isOpen)}
        />
      )}
      <span className="flex-1" />
      {shownTabs.map((tab) =>
        tab.id === 'timer' ? (
          <span key={tab.id} className="tlm-drawer-tabs">
            <Tab {...tab} button={timerTab} />
            {hasRunning && <OnDemand load={runningTimer} props={{ tab: timerTab }} />}
          </span>
        ) : (
          <Tab key={tab.id} {...tab} />
        ),
      )}
    </div>
  );
}

interface TabProps {
  readonly title: string;
  readonly icon: LucideIcon;
  readonly isOpen: boolean;
  readonly count?: number;
  readonly hasNews?: boolean;
  readonly toggle: () => void;
  readonly button?: Ref<HTMLButtonElement>;
}

function Tab({ title, icon: Icon, isOpen, count = 0, hasNews = false, toggle, button }: TabProps) {
  return (
    <button ref={button} type="button" className="tlm-drawer-tab" aria-pressed={isOpen} onClick={toggle}>
      <Icon className="tlm-i tlm-i-14" />
      {title}
      {count > 0 && <span className="tlm-count">{count}</span>}
      {/* It takes no room: news must not move the stop button from under the pointer. */}
      {hasNews && <span role="img" aria-label="New" className="tlm-dot -mr-2.5 -ml-0.5 size-1.5 bg-danger" />}
    </button>
  );
}
