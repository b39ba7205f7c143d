import { defaultRangeExtractor, useVirtualizer } from '@tanstack/react-virtual';
import { Timer as TimerIcon } from 'lucide-react';
import { useRef, useState } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { rememberOpener } from '#ui/overlay/openers.ts';
import { TimerItem } from '../card/TimerItem.tsx';

interface TimerListProps {
  readonly timers: readonly Timer[];
  /** More of them may still come. */
  readonly isLoading: boolean;
  /** Asks for them again, when they did not come. */
  readonly onRetry: (() => Promise<unknown>) | undefined;
  readonly onEdit: (timer: Timer) => void;
}

/** Pixels of a card with a note of two lines; each is measured once it is drawn. */
const USUAL_HEIGHT = 172;

/** The timers of a day. Draws only the cards in view, however many there are. */
export function TimerList({ timers, isLoading, onRetry, onEdit }: TimerListProps) {
  const scroller = useRef<HTMLDivElement>(null);
  /** The last card that had the focus. */
  const [used, setUsed] = useState<Timer['id']>();
  /** Who scrolls goes on writing; and a card that runs would take the focus each time it comes back into view. */
  const staying = timers.flatMap(({ id, status }, at) => (id === used || status === 'running' ? at : []));
  const virtualizer = useVirtualizer({
    count: timers.length,
    estimateSize: () => USUAL_HEIGHT,
    getItemKey: (at) => timers[at]!.id,
    getScrollElement: () => scroller.current,
    initialRect: { width: 0, height: window.innerHeight },
    gap: 8,
    rangeExtractor: (range) => {
      const inView = defaultRangeExtractor({ ...range, overscan: 3 });
      return [...new Set([...staying, ...inView])].sort((one, other) => one - other);
    },
  });

  return (
    <div
      ref={scroller}
      tabIndex={-1}
      className="tlm-scrollbar min-h-0 flex-[1_1_260px] overflow-y-auto overscroll-contain px-4 pt-3 pb-4 focus:outline-none"
    >
      {onRetry && (
        <FailureNotice className="mb-3" onRetry={onRetry}>
          Couldn't load the timers.
        </FailureNotice>
      )}
      {timers.length === 0 && isLoading && (
        <div className="flex flex-col gap-2">
          <div className="tlm-skeleton h-43" />
          <div className="tlm-skeleton h-43" />
        </div>
      )}
      {timers.length === 0 && !isLoading && !onRetry && (
        <div className="tlm-empty">
          <TimerIcon className="tlm-i" />
          <strong>No timer available</strong>
        </div>
      )}
      {timers.length > 0 && (
        <ul aria-label="Timers" className="relative" style={{ height: virtualizer.getTotalSize() }}>
          {virtualizer.getVirtualItems().map(({ key, index, start }) => {
            const timer = timers[index]!;
            return (
              // It hears of the focus of what is in it.
              // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions
              <li
                key={key}
                ref={virtualizer.measureElement}
                data-index={index}
                aria-setsize={timers.length}
                aria-posinset={index + 1}
                className="absolute inset-x-0"
                style={{ top: start }}
                onFocus={({ currentTarget }) => {
                  setUsed(timer.id);
                  rememberOpener(currentTarget, scroller.current); // gets the focus of a card that is deleted
                }}
              >
                <TimerItem timer={timer} onEdit={onEdit} />
              </li>
            );
          })}
        </ul>
      )}
    </div>
  );
}
