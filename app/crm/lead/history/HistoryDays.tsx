/*
 * Draws a lead's history as a long list of days, each with its entries. groupHistory makes the
 * days from the activities, the lead and today's date, and says which of them belong to a stopped
 * sequence. Each such day draws its own piece of the frame, so the pieces join up only while the
 * days follow each other without a gap. One entry in the whole list is reached by Tab, and arrow
 * keys move on from there.
 */
import { memo, useCallback, useMemo, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { readDay } from '#core/lib/time.ts';
import type { Cadence, Lead, LeadActivity } from '#core/records/lead.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { scrollBoxOf } from '#ui/lists/scrollBoxOf.ts';
import { moveFocus } from '#ui/overlay/moveFocus.ts';
import { DayChip } from '../../DayChip.tsx';
import { canOpen } from './EntryWords.tsx';
import { groupHistory, type HistoryDay, lastDayOf, stoppedOn } from './groupHistory.ts';
import { HistoryEntry } from './HistoryEntry.tsx';

interface HistoryDaysProps {
  readonly activities: readonly LeadActivity[];
  readonly lead: Lead;
  readonly sequences: readonly Cadence[];
  readonly today: string;
}

/** What happened with a lead, by day. A sequence that was stopped frames its days. */
export const HistoryDays = memo(function HistoryDays({ activities, lead, sequences, today }: HistoryDaysProps) {
  // State and not a ref, so that finding the scroll box renders again and hands it to LongList.
  const [box, setBox] = useState<HTMLElement | null>(null);
  // Kept the same between renders: React would call a new ref function with null and then with the
  // element after each one, setting the box every time.
  const findBox = useCallback((list: HTMLElement | null) => setBox((list && scrollBoxOf(list)) ?? null), []);
  const days = useMemo(() => groupHistory(activities, lead, today), [activities, lead, today]);
  // The last entry in the order shown whose text can be opened takes the Tab key. Entries too
  // short to open have no button, so they can't be it. Undefined if there is none.
  const stop = useMemo(
    () => days.flatMap(({ entries }) => entries).findLast(({ activity }) => canOpen(activity.body))?.activity.id,
    [days],
  );
  const lastDay = lastDayOf(lead);
  // A sequence that is no longer listed, or has an empty name, is called "Sequence".
  const sequence = sequences.find(({ id }) => sameId(id, lead.past_cadence_id ?? ''))?.name || 'Sequence';
  const end = readDay(stoppedOn(lead))?.format('MMM D');

  return (
    // oxlint-disable-next-line jsx-a11y/no-static-element-interactions -- arrow keys move between the buttons in it
    <div ref={findBox} onKeyDown={(event) => moveFocus(event, 1)}>
      <LongList label="History" items={days} rowHeight={76} isMeasured box={box}>
        {(day) => (
          <div className={frameOf(day)}>
            {day.inPast?.isFirst && (
              <p className="pt-2 text-12 text-ink-3">
                <b className="font-medium text-ink">{sequence}</b> stopped {end}
              </p>
            )}
            <Day day={day} lastDay={lastDay} stop={stop} />
          </div>
        )}
      </LongList>
    </div>
  );
});

/** Each day draws its part of the frame around them. */
function frameOf({ inPast }: HistoryDay): string {
  if (!inPast) return '';
  // A sequence stopped on the day it started has one day that is both first and last, and so gets
  // both edges.
  const { isFirst, isLast } = inPast;
  const edges = `${isFirst ? 'mt-2 rounded-t-control border-t' : ''} ${isLast ? 'rounded-b-control border-b pb-3' : ''}`;
  // The margin of -12px is made up for by 1px of border and 11px of padding, so framed text lines
  // up with the days outside the frame.
  return `-mx-3 border-x border-line px-[11px] ${edges}`;
}

interface DayProps {
  readonly day: HistoryDay;
  readonly lastDay: number | null;
  readonly stop: LeadActivity['id'] | undefined;
}

/**
 * The span for the chip is there even without a day of the sequence, as it keeps the heading in
 * the second column of the grid.
 */
function Day({ day: { id, sequenceDay, entries }, lastDay, stop }: DayProps) {
  const date = readDay(id)?.format('ddd, MMM D');
  return (
    <div className="grid grid-cols-[60px_minmax(0,1fr)] gap-x-3 pt-2">
      <span>{sequenceDay && <DayChip day={sequenceDay} lastDay={lastDay} />}</span>
      <h3 className="flex h-5 items-center gap-3 text-12 font-medium text-ink-3 after:h-px after:flex-1 after:bg-line">
        {date ?? 'No date'}
      </h3>
      {entries.length === 0 ? (
        <p className="col-start-2 pt-1.5 text-ink-3">Nothing logged yet today</p>
      ) : (
        <ul className="col-start-2 pt-1">
          {entries.map((entry) => (
            <HistoryEntry key={entry.activity.id} entry={entry} isStop={entry.activity.id === stop} />
          ))}
        </ul>
      )}
    </div>
  );
}
