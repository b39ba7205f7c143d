/*
 * Switches between the history of a timer and its chat in one shared panel. Only the chosen tab's
 * content is mounted, so the message count is kept here: it stays on the tab after the chat is
 * left. The chat's code is imported when its tab is first shown, and an error boundary surrounds
 * only that part. Focus selects a tab, so moving focus with the keyboard also switches the panel.
 */
import { useId, useState } from 'react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import type { Timer } from '#core/records/timer.ts';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { NOT_OPENED, OnDemand } from '#ui/loading/onDemand.tsx';
import { moveFocus } from '#ui/overlay/moveFocus.ts';
import { TimerHistory } from './TimerHistory.tsx';

export type TimerTab = 'histories' | 'chat';

interface TimerTabsProps {
  readonly timerId: Timer['id'];
  /** Whose it is; none until the timer is loaded. */
  readonly ownerId: number | undefined;
  /** Seconds, as the form has them. */
  readonly duration: number | undefined;
  readonly initialTab: TimerTab;
}

/**
 * The visible labels. The keys also serve as tab names and as part of the element ids that link
 * each tab to the panel.
 */
const TABS = { histories: 'Histories', chat: 'Chat' } as const;
/**
 * Defined outside the component, so OnDemand gets the same function in every render.
 */
const timerChat = () => loadOnDemand(() => import('./TimerChat.tsx'));

/** What became of a timer so far, and what was said about it. */
export function TimerTabs({ timerId, ownerId, duration, initialTab }: TimerTabsProps) {
  // Keeps the element ids unique on the page, as aria-controls and aria-labelledby depend on them.
  const id = useId();
  // The prop is read only on mount; changing it later moves the section in a single column but
  // doesn't switch the tab.
  const [tab, setTab] = useState(initialTab);
  /** None before the chat was looked at. */
  const [count, setCount] = useState(0);
  // Only the selected tab has tabIndex 0, so the Tab key stops once at the list and moveFocus
  // handles the keys within it. The click handler is needed besides onFocus because some browsers
  // don't focus a button when it is clicked.
  return (
    <section
      className={`@container flex flex-none flex-col border-line border-t @min-[840px]:order-none @min-[840px]:h-auto @min-[840px]:min-h-0 @min-[840px]:border-t-0 @min-[840px]:border-l ${
        // Where all stands in one column, it begins with what the dialog was opened for.
        initialTab === 'chat' ? 'order-first' : ''
      } ${tab === 'chat' ? 'h-[max(360px,60dvh)]' : ''}`}
    >
      <div
        role="tablist"
        aria-label="About this timer"
        tabIndex={-1}
        className="tlm-tabs flex-none px-6"
        onKeyDown={(event) => moveFocus(event)}
      >
        {(['histories', 'chat'] as const).map((name) => (
          <button
            key={name}
            id={`${id}-${name}`}
            type="button"
            role="tab"
            className="tlm-tab"
            aria-selected={name === tab}
            aria-controls={`${id}-panel`}
            tabIndex={name === tab ? 0 : -1}
            onFocus={() => setTab(name)}
            onClick={() => setTab(name)}
          >
            {TABS[name]}
            {name === 'chat' && count > 0 && <span className="tlm-count is-neutral">{count}</span>}
          </button>
        ))}
      </div>
      <div
        id={`${id}-panel`}
        role="tabpanel"
        aria-labelledby={`${id}-${tab}`}
        className={`min-h-0 flex-1 ${tab === 'chat' ? 'px-2 [--tlm-surface:var(--tlm-raised)]' : 'tlm-scrollbar overflow-y-auto pt-2'}`}
      >
        {tab === 'histories' ? (
          <TimerHistory timerId={timerId} duration={duration} />
        ) : (
          <ErrorBoundary label="timer-chat" {...NOT_OPENED}>
            <OnDemand load={timerChat} props={{ timerId, ownerId, onCount: setCount }} />
          </ErrorBoundary>
        )}
      </div>
    </section>
  );
}
