import { CircleAlert, SearchCheck } from 'lucide-react';
import { useCallback, useMemo } from 'react';
import { ClientMark } from '#components/clients/ClientMark.tsx';
import { PRESENTATION_MASK, usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import type { BadgeProject } from '#components/projects/ProjectBadge.tsx';
import { RowGap } from '#components/reports/RowGap.tsx';
import { useRowsInView } from '#components/reports/useRowsInView.ts';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import type { Project } from '#core/records/project.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { withCents } from './amounts.ts';
import { ContractGroupHeader } from './ContractGroupHeader.tsx';
import { groupTimersByClientAndContract } from './groupTimersByClientAndContract.ts';
import { MoveBar } from './MoveBar.tsx';
import { TimerReviewRow } from './TimerReviewRow.tsx';
import { toReviewRows } from './toReviewRows.ts';
import type { useContractMove } from './useContractMove.ts';
import type { ReviewedPeriod } from './useTimerReview.ts';

interface TimerReviewListProps {
  readonly period: ReviewedPeriod;
  readonly choice: ReturnType<typeof useContractMove>;
  readonly onOpen: (id: Timer['id']) => void;
  readonly onReview: (timer: Timer) => Promise<void>;
}

/** The widths are fixed: rows that come into view must not move the columns. */
const COLUMNS = [
  ['', 'w-10'],
  ['ID', 'w-21'],
  ['Rate', 'w-36'],
  ['Project', 'w-44'],
  ['Date & Time', 'w-38'],
  ['User', 'w-14'],
  ['Unbilled', 'w-23 is-num'],
  ['Time', 'w-28 is-num'],
  ['Task', ''],
  ['Note', ''],
  ['Action', 'w-28'],
] as const;

/** Pixels. */
const ROW_HEIGHT = 57;

const NONE = {};

/** The time of a period by client and contract. */
export function TimerReviewList({ period, choice, onOpen, onReview }: TimerReviewListProps) {
  const { timers, contract_meta = NONE, contract_progress, voided_amount, past_uninvoiced: earlier } = period;
  const { state, openView } = useAppContext();
  const { clients, projects } = state;
  const { hasView } = usePlaces();
  const { hideClientRates, hideWorkerRates } = usePresentationMode();
  const clientsById = useMemo(() => new Map(clients.map((client) => [client.id, client])), [clients]);
  const projectsById = useMemo(() => new Map(projects.map((project) => [project.id, project])), [projects]);
  const groups = useMemo(
    () => groupTimersByClientAndContract(timers, contract_meta, clientsById),
    [timers, contract_meta, clientsById],
  );
  const lines = useMemo(() => toReviewRows(groups), [groups]);
  const { rows, gapBelow, measure, bodyProps } = useRowsInView(lines.length, ROW_HEIGHT);
  const openTask = useCallback((id: string) => openView('task', id, 'standalone'), [openView]);

  if (lines.length === 0) {
    return (
      <p className="tlm-card tlm-empty">
        <SearchCheck className="tlm-i" />
        No timers to review in the selected period.
      </p>
    );
  }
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
      <section aria-label="Timers">
        <MoveBar groups={groups} choice={choice} />
        <div className="tlm-card tlm-scrollbar overflow-x-auto">
          <table className="tlm-table w-full min-w-[1280px] table-fixed" aria-rowcount={lines.length + 1}>
            <thead>
              <tr>
                {COLUMNS.map(([title, className]) => (
                  <th key={title} className={className}>
                    {title}
                  </th>
                ))}
              </tr>
            </thead>
            <tbody {...bodyProps}>
              {rows.map(({ index, gap }) => {
                const line = lines[index]!;
                return [
                  <RowGap key={`gap before ${line.key}`} height={gap} />,
                  line.kind === 'timer' ? (
                    <TimerReviewRow
                      key={line.key}
                      ref={measure}
                      index={index}
                      timer={line.timer}
                      client={clientsById.get(line.timer.client_id ?? '')}
                      project={projectOf(line.timer, projectsById)}
                      isSelected={choice.selected.includes(line.timer.id)}
                      hidesClientRates={hideClientRates}
                      hidesWorkerRates={hideWorkerRates}
                      onSelect={choice.select}
                      onOpen={onOpen}
                      onReview={onReview}
                      onOpenTask={hasView('task') ? openTask : undefined}
                    />
                  ) : (
                    <tr key={line.key} ref={measure} data-index={index} aria-rowindex={index + 2}>
                      <td colSpan={COLUMNS.length} className={line.kind === 'contract' ? 'bg-canvas' : 'text-ink-3'}>
                        {line.kind === 'client' && (
                          <h2 className="flex items-center gap-2 text-14 font-semibold text-ink">
                            <ClientMark color={line.group.color ?? null} isRound />
                            {line.group.name}
                          </h2>
                        )}
                        {line.kind === 'contract' && (
                          <ContractGroupHeader
                            entry={line.entry}
                            progress={contract_progress?.[line.entry.contractId ?? '']}
                            hidesRates={hideClientRates}
                          />
                        )}
                        {line.kind === 'empty' && 'No activity in this period.'}
                      </td>
                    </tr>
                  ),
                ];
              })}
              <RowGap height={gapBelow} />
            </tbody>
          </table>
        </div>
      </section>
      {voided_amount > 0 && (
        <p className="text-12 text-ink-3">
          Voided invoice amount in period:{' '}
          <span className="tlm-num">{hideClientRates ? PRESENTATION_MASK : `$${withCents(voided_amount)}`}</span>
        </p>
      )}
    </>
  );
}

/** The store's record, else what the timer itself tells; the store does not hold every project. */
function projectOf(timer: Timer, projects: ReadonlyMap<string, Project>): BadgeProject | undefined {
  if (!timer.project_id) return undefined;
  return projects.get(timer.project_id) ?? { name: timer.project_name ?? '' };
}
