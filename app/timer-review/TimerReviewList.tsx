import { CircleAlert, SearchCheck } from 'lucide-react';
import { useMemo } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import type { TimerReport } from '#components/reports/useTimerReport.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { groupTimersByClientAndContract } from './groupTimersByClientAndContract.ts';
import { MoveBar } from './MoveBar.tsx';
import { moveTargets } from './moveTargets.ts';
import { TimerReviewTable } from './TimerReviewTable.tsx';
import type { useContractMove } from './useContractMove.ts';

interface TimerReviewListProps {
  readonly period: TimerReport;
  readonly choice: ReturnType<typeof useContractMove>;
  readonly onOpen: (timer: Timer) => void;
  readonly onReview: (timer: Timer) => Promise<void>;
}

const NONE = {};

/** The time of a period by client and contract. */
export function TimerReviewList({ period, choice, onOpen, onReview }: TimerReviewListProps) {
  const { contract_meta = NONE, contract_progress, voided_amount, past_uninvoiced: earlier } = period;
  // Amounts that nobody has worked for have nothing to review.
  const timers = useMemo(() => period.timers.filter(({ is_item }) => !is_item), [period.timers]);
  const { clients } = useAppContext().state;
  const clientsById = useMemo(() => new Map(clients.map((client) => [client.id, client])), [clients]);
  const groups = useMemo(
    () => groupTimersByClientAndContract(timers, contract_meta, clientsById),
    [timers, contract_meta, clientsById],
  );
  const targets = useMemo(() => moveTargets(groups), [groups]);
  const isMovable = targets.length > 1;

  return (
    <>
      {earlier && earlier.count > 0 && (
        <p className="tlm-notice is-warning">
          <CircleAlert className="tlm-i" />
          <span>
            <strong className="font-semibold">{earlier.count}</strong> uninvoiced{' '}
            {earlier.count === 1 ? 'timer' : 'timers'} ({earlier.total_hours} hrs) exist before the selected start date
            and aren't shown here.
          </span>
        </p>
      )}
      {groups.length === 0 ? (
        <p className="tlm-card tlm-empty">
          <SearchCheck className="tlm-i" />
          No timers to review in the selected period.
        </p>
      ) : (
        <section aria-label="Timers" className="flex flex-col">
          {isMovable && choice.selected.size > 0 && <MoveBar targets={targets} timers={timers} choice={choice} />}
          <TimerReviewTable
            groups={groups}
            progress={contract_progress}
            selection={choice}
            isMovable={isMovable}
            onOpen={onOpen}
            onReview={onReview}
          />
        </section>
      )}
      {(voided_amount ?? 0) > 0 && (
        <p className="text-12 text-ink-3">
          Voided invoice amount in period: <Money amount={voided_amount} kind="clientRate" />
        </p>
      )}
    </>
  );
}
