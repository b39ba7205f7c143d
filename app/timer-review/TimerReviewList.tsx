import { CircleAlert, SearchCheck } from 'lucide-react';
import { Fragment, useCallback, useMemo } from 'react';
import { ClientMark } from '#components/clients/ClientMark.tsx';
import type { BadgeProject } from '#components/projects/ProjectBadge.tsx';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import type { Project } from '#core/records/project.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { withCents } from './amounts.ts';
import { ContractGroupHeader } from './ContractGroupHeader.tsx';
import {
  type ClientGroup,
  type ContractEntry,
  groupTimersByClientAndContract,
} from './groupTimersByClientAndContract.ts';
import { MoveBar } from './MoveBar.tsx';
import { TimerReviewRow } from './TimerReviewRow.tsx';
import type { useContractMove } from './useContractMove.ts';
import { useRowsInView } from './useRowsInView.ts';
import type { ReviewedPeriod } from './useTimerReview.ts';

interface TimerReviewListProps {
  readonly period: ReviewedPeriod;
  readonly choice: ReturnType<typeof useContractMove>;
  readonly onOpen: (id: Timer['id']) => void;
  readonly onReview: (timer: Timer) => Promise<void>;
}

/** Pixels, in place of the automatic width: rows that come into view must not move the columns. */
const COLUMNS = [
  ['', 40],
  ['ID', 84],
  ['Rate', 140],
  ['Project', 180],
  ['Date & Time', 150],
  ['User', 56],
  ['Unbilled', 92, 'is-num'],
  ['Time', 112, 'is-num'],
  ['Task', undefined],
  ['Note', undefined],
  ['Action', 112],
] as const;

type ReviewRow =
  | { readonly kind: 'client'; readonly key: string; readonly group: ClientGroup }
  | { readonly kind: 'contract' | 'empty'; readonly key: string; readonly entry: ContractEntry }
  | { readonly kind: 'timer'; readonly key: string; readonly timer: Timer };

/** The time of a period by client and contract. */
export function TimerReviewList({ period, choice, onOpen, onReview }: TimerReviewListProps) {
  const { timers, contracts, progress, voidedAmount, earlier } = period;
  const { state, openView } = useAppContext();
  const { hasView } = usePlaces();
  const { clients, projects } = state;
  const clientsById = useMemo(() => new Map(clients.map((client) => [client.id, client])), [clients]);
  const projectsById = useMemo(() => new Map(projects.map((project) => [project.id, project])), [projects]);
  const groups = useMemo(
    () => groupTimersByClientAndContract(timers, contracts, clientsById),
    [timers, contracts, clientsById],
  );
  const rows = useMemo(() => toRows(groups), [groups]);
  const openTask = useCallback((id: string) => openView('task', id, 'standalone'), [openView]);
  const { body, inView, gapAfter, measure, keepRow } = useRowsInView(rows);

  if (rows.length === 0) {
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
      <div>
        <MoveBar groups={groups} choice={choice} />
        <div className="tlm-card overflow-x-auto">
          <table className="tlm-table w-full min-w-[1280px] table-fixed" aria-rowcount={rows.length + 1}>
            <thead>
              <tr aria-rowindex={1}>
                {COLUMNS.map(([title, width, className]) => (
                  <th key={title} className={className} style={{ width }}>
                    {title}
                  </th>
                ))}
              </tr>
            </thead>
            {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- hears of the controls inside */}
            <tbody ref={body} onFocus={keepRow}>
              {inView.map(({ index, gap }) => {
                const row = rows[index]!;
                const place = { ref: measure, 'data-index': index, 'aria-rowindex': index + 2 };
                return (
                  <Fragment key={row.key}>
                    <Gap height={gap} />
                    {row.kind === 'timer' ? (
                      <TimerReviewRow
                        ref={measure}
                        index={index}
                        timer={row.timer}
                        client={clientsById.get(row.timer.client_id ?? '')}
                        project={projectOf(row.timer, projectsById)}
                        isSelected={choice.selected.includes(row.timer.id)}
                        onSelect={choice.select}
                        onOpen={onOpen}
                        onReview={onReview}
                        onOpenTask={hasView('task') ? openTask : undefined}
                      />
                    ) : (
                      <tr {...place}>
                        <td colSpan={COLUMNS.length} className={row.kind === 'contract' ? 'bg-canvas' : ''}>
                          {row.kind === 'client' && (
                            <h2 className="flex items-center gap-2 text-14 font-semibold">
                              <ClientMark color={row.group.color ?? null} isRound />
                              {row.group.name}
                            </h2>
                          )}
                          {row.kind === 'contract' && (
                            <ContractGroupHeader entry={row.entry} progress={progress[row.entry.contract?.id ?? '']} />
                          )}
                          {row.kind === 'empty' && <span className="text-ink-3">No activity in this period.</span>}
                        </td>
                      </tr>
                    )}
                  </Fragment>
                );
              })}
              <Gap height={gapAfter} />
            </tbody>
          </table>
        </div>
      </div>
      {voidedAmount > 0 && (
        <p className="text-12 text-ink-3">
          Voided invoice amount in period: <span className="tlm-num">${withCents(voidedAmount)}</span>
        </p>
      )}
    </>
  );
}

/** Stands for the rows that are not drawn. */
function Gap({ height }: { readonly height: number }) {
  return height > 0 && <tr aria-hidden style={{ height }} />;
}

function toRows(groups: readonly ClientGroup[]): readonly ReviewRow[] {
  return groups.flatMap((group) => [
    { kind: 'client', key: `client ${group.clientId}`, group } as const,
    ...group.contracts.flatMap((entry) => {
      const key = `${group.clientId} ${entry.contractId}`;
      return [
        { kind: 'contract', key: `contract ${key}`, entry } as const,
        ...entry.timers.map((timer) => ({ kind: 'timer', key: `timer ${timer.id}`, timer }) as const),
        ...(entry.timers.length === 0 ? [{ kind: 'empty', key: `empty ${key}`, entry } as const] : []),
      ];
    }),
  ]);
}

/** The store's record, else what the timer itself tells. */
function projectOf(timer: Timer, projects: ReadonlyMap<string, Project>): BadgeProject | undefined {
  if (!timer.project_id) return undefined;
  return projects.get(timer.project_id) ?? { name: timer.project_name ?? '' };
}
