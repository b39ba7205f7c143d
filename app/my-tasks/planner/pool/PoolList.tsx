import { useCallback, useMemo, useState } from 'react';
import { type PlanItem, resolvePlanItem } from '#core/planning/resolvePlanItem.ts';
import { useSameList } from '#ui/hooks/useSameList.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { isFading } from '../state/isFading.ts';
import { usePlannerState } from '../state/PlannerState.ts';
import { PoolCard } from './PoolCard.tsx';

interface PoolListProps {
  readonly title: string;
  /** Of plan entries. */
  readonly ids: readonly string[];
  /** These are the ones whose day has passed, which can be taken back. */
  readonly isSlipped: boolean;
  /** Somebody waits for these: they are not to be put off. */
  readonly waitingIds: readonly string[];
  /** There is nothing in any bucket. */
  readonly isAllEmpty: boolean;
}

export function PoolList({ title, ids, isSlipped, waitingIds, isAllEmpty }: PoolListProps) {
  const { tasks, waitingTasks, commitments, fadingIds, taskFailure, isLoadingPlan, isLoadingCommitments } =
    usePlannerState();
  const items = useMemo(
    () => ids.flatMap((id) => resolvePlanItem(id, tasks, commitments) ?? resolvePlanItem(id, waitingTasks) ?? []),
    [ids, tasks, commitments, waitingTasks],
  );
  const waiting = useSameList(waitingIds);
  const draw = useCallback(
    (item: PlanItem) => (
      <PoolCard
        item={item}
        taskControl={waiting.includes(item.id) ? 'none' : isSlipped ? 'back to pool' : 'plan'}
        isFading={isFading(item.id, fadingIds)}
      />
    ),
    [waiting, isSlipped, fadingIds],
  );

  const { box, measured } = useOwnBox();
  if (isLoadingPlan) return <PoolSkeleton />;
  return (
    <div ref={measured} className="plan-pool-list tlm-scrollbar">
      {taskFailure && <FailureNotice onRetry={taskFailure.retry}>{taskFailure.text}</FailureNotice>}
      {items.length > 0 ? (
        <LongList label={title} items={items} rowHeight={58} gap={4} isMeasured box={box}>
          {draw}
        </LongList>
      ) : (
        !taskFailure && !isLoadingCommitments && <Nothing isCaughtUp={isAllEmpty} />
      )}
    </div>
  );
}

/** The box that the list scrolls in: its own, or none where there is little room and it scrolls with the page. */
function useOwnBox() {
  const [box, setBox] = useState<HTMLElement | null | undefined>(null);
  const measured = useCallback((element: HTMLElement | null) => {
    if (!element) return undefined;
    const look = () => setBox(getComputedStyle(element).overflowY === 'visible' ? undefined : element);
    look();
    const observer = new ResizeObserver(look);
    observer.observe(element);
    return () => observer.disconnect();
  }, []);
  return { box, measured };
}

function Nothing({ isCaughtUp }: { readonly isCaughtUp: boolean }) {
  if (!isCaughtUp) return <p className="py-8 text-center text-12 text-ink-3">Empty</p>;
  return (
    <p className="plan-caught-up">
      <b>✓</b> Nothing to plan — caught up
    </p>
  );
}

/** Until the plan is there, nobody knows what is on no day. */
function PoolSkeleton() {
  return (
    <div aria-busy="true" aria-label="Loading" className="plan-pool-list grid content-start gap-1">
      {[1, 2, 3, 4, 5].map((row) => (
        <div key={row} className="tlm-skeleton h-[54px]" />
      ))}
    </div>
  );
}
