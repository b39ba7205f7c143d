/*
 * Draws the drawer for today: a heading, a scrolling part with the lists, and the note below it.
 * TodayLists gathers plan, commitments, tasks and leads from their hooks and passes them to
 * todayRows, which decides what stands in which list. Each list that has rows becomes a section
 * with its count, and failed loads add a single notice above them.
 */
import { Calendar, CalendarCheck } from 'lucide-react';
import { useMemo, useState } from 'react';
import { DrawerHead } from '#ui/DrawerHead.tsx';
import { useToday } from '#ui/hooks/useToday.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import { useOpenCommitments } from '../../commitments/useOpenCommitments.ts';
import { usePlanner } from '../usePlanner.ts';
import { useShownPlan } from '../useShownPlan.ts';
import { TodayLine } from './TodayLine.tsx';
import { TodayNote } from './TodayNote.tsx';
import { type TodayRow, todayRows } from './todayRows.ts';
import { useTodayTasks } from './useTodayTasks.ts';

/**
 * Kept outside the component so that it stays the same function between renders. It spreads the
 * row into single props, so the memoized TodayLine can skip a row whose values are equal, even
 * though todayRows builds new objects.
 */
const drawLine = (row: TodayRow) => <TodayLine {...row} />;

/** What the person has on their plate today, with a note for it. */
export default function TodayDrawer() {
  // State rather than a ref: the element exists only after the first render, and setting it
  // renders the lists again with it.
  const [box, setBox] = useState<HTMLDivElement | null>(null);
  return (
    <div className="tlm-drawer tlm-scrollbar h-full low:overflow-y-auto">
      <DrawerHead Icon={Calendar} title="Today" />
      <div
        ref={setBox}
        className="tlm-scrollbar min-h-0 flex-1 overflow-y-auto px-2 pb-4 low:flex-none low:overflow-visible"
      >
        <TodayLists box={box} />
      </div>
      <TodayNote />
    </div>
  );
}

/** Follows every step on the plan, the commitments and the tasks. What could not be loaded hides nothing of the rest. */
function TodayLists({ box }: { readonly box: HTMLElement | null }) {
  const today = useToday();
  // The planner tells about loading and failure and brings the leads, while the planned days come
  // from useShownPlan.
  const planner = usePlanner();
  const plan = useShownPlan();
  const commitments = useOpenCommitments();
  const tasks = useTodayTasks();
  // The order decides whose message is shown. If commitments and tasks both fail, the notice has
  // the text of the commitments, and its retry reloads the two.
  const sources = [planner, commitments, tasks];
  const failed = sources.filter(({ failure }) => failure !== undefined);

  // Data that isn't there counts as empty in todayRows, so one failed source leaves the rows of
  // the others in place.
  const lists = useMemo(
    () =>
      todayRows({
        today,
        plan,
        tasks: tasks.data,
        commitments: commitments.data,
        leads: planner.data?.leads,
      }),
    [today, plan, tasks.data, commitments.data, planner.data?.leads],
  );
  // Waits for all three, so that the lists don't appear one by one. It has to stay below the
  // hooks, which must run in the same order at each render.
  if (sources.some(({ isLoading }) => isLoading)) {
    return (
      <div aria-busy="true">
        <SkeletonRows count={5} height={38} className="gap-2 p-2" />
      </div>
    );
  }
  // The sections keep the order in which todayRows names its lists: Planned, Commitments, Due.
  // When none is left, the drawer says that all is clear, but only if no load failed, since
  // otherwise something due might be unknown.
  const sections = Object.entries(lists).filter(([, rows]) => rows.length > 0);
  return (
    <>
      {failed[0] && (
        <FailureNotice className="m-2" onRetry={() => Promise.all(failed.map(({ reload }) => reload()))}>
          {failed[0].failure}
        </FailureNotice>
      )}
      {sections.map(([name, rows]) => (
        <section key={name} className="not-first:mt-2">
          <h3 className="flex h-8 items-center gap-2 px-2 text-12 font-semibold text-ink-2">
            {name} <span className="tlm-num font-medium text-ink-3">{rows.length}</span>
          </h3>
          <LongList label={name} items={rows} rowHeight={38} isMeasured box={box}>
            {drawLine}
          </LongList>
        </section>
      ))}
      {sections.length === 0 && failed.length === 0 && (
        <div className="tlm-empty">
          <CalendarCheck className="tlm-i" />
          <strong>All clear for today</strong>
          Nothing planned or due.
        </div>
      )}
    </>
  );
}
