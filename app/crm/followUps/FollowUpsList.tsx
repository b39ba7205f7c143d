/*
 * Joins two separate loads, the leads and the due steps, into one sorted list of rows. Skeletons
 * stand in until each of the two has come or failed; after that a failure is reported above
 * whatever can still be drawn. Rows gathers the steps by lead, sorts them anew each minute and
 * lets useSteadyOrder decide on the order that is drawn.
 */
import { useCallback, useMemo, useRef } from 'react';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import type { DueStep, Lead } from '#core/records/lead.ts';
import { useMinute } from '#ui/hooks/useMinute.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { useFocusInPlace } from '#ui/lists/useFocusInPlace.ts';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import type { DueState } from '../state/useDueSteps.ts';
import type { LeadList } from '../state/useLeadList.ts';
import { DueCounts } from './DueCounts.tsx';
import { FollowUpRow } from './FollowUpRow.tsx';
import { type FollowUp, gatherFollowUps, sortFollowUps } from './followUps.ts';
import { useSteadyOrder } from './useSteadyOrder.ts';

interface FollowUpsListProps {
  readonly list: LeadList;
  readonly due: DueState;
  readonly onOpenLead: (id: Lead['id']) => void;
}

/**
 * One constant array, as a new one at each render would make Rows gather and sort every time.
 */
const NO_LEADS: readonly Lead[] = [];

/** Whom to call now, and what was promised. */
export function FollowUpsList({ list, due, onOpenLead }: FollowUpsListProps) {
  const { data } = due;
  // One failure is shown, that of the due steps first; trying again loads both.
  const failure = due.failure ?? list.failure;
  // If the steps have come and the leads have failed, this is false: the rows are then drawn from
  // the steps alone.
  const isLoading = (!data && due.failure === undefined) || (!list.leads && list.failure === undefined);
  return (
    <section aria-label="Follow-ups" className="@container flex flex-col gap-4">
      {data && <DueCounts {...data} />}
      {failure !== undefined && (
        <ReportFailure
          what="your follow-ups"
          failure={failure}
          shown={data && list.leads ? 'the earlier ones' : undefined}
          onRetry={() => Promise.all([due.reload(), list.reload()])}
        />
      )}
      {isLoading ? (
        <div aria-busy="true" aria-label="Loading">
          <SkeletonRows count={8} height={56} />
        </div>
      ) : (
        data && (
          <Rows leads={list.leads ?? NO_LEADS} due={data.due} hasFailed={failure !== undefined} onOpen={onOpenLead} />
        )
      )}
    </section>
  );
}

interface RowsProps {
  readonly leads: readonly Lead[];
  readonly due: readonly DueStep[];
  readonly hasFailed: boolean;
  readonly onOpen: (id: Lead['id']) => void;
}

function Rows({ leads, due, hasFailed, onOpen }: RowsProps) {
  const minute = useMinute();
  // Kept apart from the sorting, as it does not depend on the minute and need not be repeated with
  // it.
  const followUps = useMemo(() => gatherFollowUps(leads, due), [leads, due]);
  // oxlint-disable-next-line react/exhaustive-deps -- each minute it may become a good time to call somebody
  const sorted = useMemo(() => sortFollowUps(followUps), [followUps, minute]);
  // May differ from the sorted order while somebody aims at a row, so that a click does not land
  // on a lead that has just moved there.
  const { items, aim } = useSteadyOrder(sorted);
  const area = useRef<HTMLDivElement>(null);
  const focusInPlace = useFocusInPlace(area, items);
  // Keeps draw the same when the parent passes a new function, so that unchanged rows are not
  // drawn again for it.
  const open = useSteadyCallback(onOpen);
  const draw = useCallback((followUp: FollowUp) => <FollowUpRow {...followUp} onOpen={open} />, [open]);
  // After a failure an empty list proves nothing, so the sentence is left out.
  if (items.length === 0) return !hasFailed && <p className="tlm-empty">No lead is on a sequence yet.</p>;
  return (
    <div ref={area} {...focusInPlace}>
      <div {...aim}>
        <LongList label="Follow-ups" items={items} rowHeight={58} gap={2} isMeasured>
          {draw}
        </LongList>
      </div>
    </div>
  );
}
