import { Timer as TimerIcon } from 'lucide-react';
import { useState } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { useTracksTime } from '#core/timers/useTracksTime.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { RecordedTimer } from '../card/RecordedTimer.tsx';
import { TimerItem } from '../card/TimerItem.tsx';
import { NewTimerNote } from './NewTimerNote.tsx';

interface TimerListProps {
  readonly timers: readonly Timer[];
  /** More of them may still come. */
  readonly isLoading: boolean;
  /** Asks for them again, when they did not come. */
  readonly onRetry: (() => Promise<unknown>) | undefined;
  readonly onEdit: (timer: Timer) => void;
}

/** Pixels of a card with a note of two lines. */
const USUAL_HEIGHT = 172;

/** A card that runs would take the focus each time it comes back into view. */
const isRunning = ({ status }: Timer) => status === 'running';

/** The timers of a day. */
export function TimerList({ timers, isLoading, onRetry, onEdit }: TimerListProps) {
  const [box, setBox] = useState<HTMLDivElement | null>(null);
  const tracksTime = useTracksTime();
  return (
    <div
      ref={setBox}
      tabIndex={-1}
      className="tlm-scrollbar min-h-0 flex-[1_1_260px] overflow-y-auto overscroll-contain px-4 pt-3 pb-4 focus:outline-none low:flex-none low:overflow-visible"
    >
      {onRetry && (
        <FailureNotice className="mb-3" onRetry={onRetry}>
          Couldn't load the timers.
        </FailureNotice>
      )}
      {tracksTime && <NewTimerNote />}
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
          {!tracksTime && <p>The team records the time.</p>}
        </div>
      )}
      {timers.length > 0 && (
        <LongList
          label="Timers"
          items={timers}
          rowHeight={USUAL_HEIGHT}
          isMeasured
          gap={8}
          box={box}
          isStaying={isRunning}
        >
          {(timer) => (tracksTime ? <TimerItem timer={timer} onEdit={onEdit} /> : <RecordedTimer timer={timer} />)}
        </LongList>
      )}
    </div>
  );
}
