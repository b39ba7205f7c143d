/*
 * Puts together what today asks for: planned tasks first, then commitments that are due, then the
 * sections of tasks with a reason for attention. An entry that is planned from today on is kept
 * out of the commitments, so that it is not asked for twice. When all three are empty and nothing
 * failed to load, a single message takes their place. Changes go out through the planner's
 * actions, and the lists follow from its state.
 */
import { CalendarCheck } from 'lucide-react';
import { TaskList } from '#components/tasks/list/TaskList.tsx';
import { daysUntil } from '#core/lib/time.ts';
import { plannedFrom } from '#core/planning/dayPlan.ts';
import { commitmentEntryId } from '#core/planning/resolvePlanItem.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { FoldingSection } from '../../FoldingSection.tsx';
import { isFading } from '../card/isFading.ts';
import { PoolCard } from '../pool/PoolCard.tsx';
import { usePlannerActions, usePlannerState } from '../state/PlannerState.ts';
import { CommitmentsSection } from './CommitmentsSection.tsx';
import { useTodaySections } from './useTodaySections.ts';

/** What today holds, and why the rest wants attention. */
export function TodaySections() {
  const sections = useTodaySections();
  const { today, planner, days, commitments, fadingIds, ...state } = usePlannerState();
  const { taskFailure, commitmentFailure } = state;
  const { finishCommitment, askForProgress, snooze } = usePlannerActions();

  // Holds ids of tasks and commitments alike, including those planned for later days. Until the
  // planner has loaded, the plan counts as empty.
  const planned = plannedFrom(today, planner?.plan ?? {});
  const plannedToday = (days.get(today) ?? []).filter(({ id }) => planned.has(id)); // the others have a section below
  // Commitments appear in the plan under their entry id, not their plain one, hence the
  // conversion. One without a day counts as due, as `undefined` becomes 0; one due tomorrow gives
  // 1 and is left out.
  const due = commitments.filter(
    ({ id, due_date }) => !planned.has(commitmentEntryId(id)) && (daysUntil(due_date) ?? 0) <= 0,
  );
  // The sections have to be checked one by one, because they are passed on even when they hold no
  // tasks.
  const isClear = plannedToday.length === 0 && due.length === 0 && sections.every(({ tasks }) => tasks.length === 0);
  // After a failure an empty list may only mean that nothing was loaded, so the message is held
  // back.
  if (isClear && !taskFailure && !commitmentFailure) return <AllClear />;
  return (
    <>
      {plannedToday.length > 0 && (
        <section className="mb-4">
          <h2 className="mb-1 flex h-8 items-center gap-2 text-12 font-semibold text-ink-2">
            <CalendarCheck className="tlm-i tlm-i-14" />
            Planned for today ({plannedToday.length})
          </h2>
          <ul className="grid grid-cols-1 gap-1">
            {plannedToday.map((item) => (
              <li key={item.id}>
                <PoolCard
                  item={item}
                  taskControl="none"
                  isWhole={false}
                  isLine
                  isFading={isFading(item.id, fadingIds)}
                />
              </li>
            ))}
          </ul>
        </section>
      )}
      {commitmentFailure && (
        <FailureNotice className="my-2" onRetry={commitmentFailure.retry}>
          {commitmentFailure.text}
        </FailureNotice>
      )}
      <CommitmentsSection
        commitments={due}
        fadingIds={fadingIds}
        onDone={(id) => void finishCommitment(id)}
        onProgress={(id) => askForProgress(commitmentEntryId(id))}
      />
      {sections.map(({ key, title, color, tasks }) => (
        <FoldingSection key={key} title={title} tone={color} count={tasks.length}>
          <TaskList
            tasks={tasks}
            sortType="sort-priority"
            todayView
            fadingIds={fadingIds}
            onSnoozeTask={(taskId, day) => void snooze(taskId, day)}
          />
        </FoldingSection>
      ))}
    </>
  );
}

/**
 * Stands in for the whole content, so it must only appear when no list has anything to show.
 */
function AllClear() {
  return (
    <section className="tlm-empty">
      <span className="text-28">✌</span>
      <strong>All clear for today!</strong>
      <p>No tasks or commitments need your attention right now.</p>
    </section>
  );
}
