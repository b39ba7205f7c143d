import { Fragment, useCallback, useMemo } from 'react';
import { ClientMark } from '#components/clients/ClientMark.tsx';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import type { BadgeProject } from '#components/projects/ProjectBadge.tsx';
import { RowGap } from '#components/reports/RowGap.tsx';
import { useRowsInView } from '#components/reports/useRowsInView.ts';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import type { Client } from '#core/records/client.ts';
import type { Project } from '#core/records/project.ts';
import type { Timer } from '#core/records/timer.ts';
import type { ContractProgress } from '#core/services/timerLists.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { ContractGroupHeader } from './ContractGroupHeader.tsx';
import type { ClientGroup } from './groupTimersByClientAndContract.ts';
import { TimerReviewRow } from './TimerReviewRow.tsx';
import { toReviewRows } from './toReviewRows.ts';

interface TimerReviewTableProps {
  readonly groups: readonly ClientGroup[];
  /** By contract id. */
  readonly progress: Readonly<Record<string, ContractProgress>> | undefined;
  readonly clients: ReadonlyMap<string, Client>;
  readonly selected: readonly Timer['id'][];
  /** Whether there is another contract to move them to. */
  readonly isMovable: boolean;
  readonly onSelect: (id: Timer['id'], isSelected: boolean) => void;
  readonly onOpen: (timer: Timer) => void;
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

/** The timers under their clients and contracts. */
export function TimerReviewTable(props: TimerReviewTableProps) {
  const { groups, progress, clients, selected, isMovable, onSelect, onOpen, onReview } = props;
  const { state, openView } = useAppContext();
  const { projects } = state;
  const { hasView } = usePlaces();
  const { hideClientRates, hideWorkerRates } = usePresentationMode();
  const projectsById = useMemo(() => new Map(projects.map((project) => [project.id, project])), [projects]);
  const lines = useMemo(() => toReviewRows(groups), [groups]);
  const { rows, gapBelow, measure, bodyProps } = useRowsInView(lines.length, ROW_HEIGHT);
  const openTask = useCallback((id: string) => openView('task', id, 'standalone'), [openView]);

  return (
    <div className="tlm-card tlm-scrollbar overflow-x-auto">
      <table className="tlm-table w-full min-w-[1280px] table-fixed" aria-rowcount={lines.length + 1}>
        <thead>
          <tr>
            {COLUMNS.map(([title, className]) => {
              const Cell = title ? 'th' : 'td';
              return (
                <Cell key={title} className={className}>
                  {title}
                </Cell>
              );
            })}
          </tr>
        </thead>
        <tbody {...bodyProps}>
          {rows.map(({ index, gap }) => {
            const line = lines[index]!;
            return (
              <Fragment key={line.key}>
                <RowGap height={gap} />
                {line.kind === 'timer' ? (
                  <TimerReviewRow
                    ref={measure}
                    index={index}
                    timer={line.timer}
                    client={clients.get(line.timer.client_id ?? '')}
                    project={projectOf(line.timer, projectsById)}
                    isSelected={selected.includes(line.timer.id)}
                    isMovable={isMovable}
                    hidesClientRates={hideClientRates}
                    hidesWorkerRates={hideWorkerRates}
                    onSelect={onSelect}
                    onOpen={onOpen}
                    onReview={onReview}
                    onOpenTask={hasView('task') ? openTask : undefined}
                  />
                ) : (
                  <tr ref={measure} data-index={index} aria-rowindex={index + 2}>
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
                          progress={progress?.[line.entry.contractId ?? '']}
                          hidesRates={hideClientRates}
                        />
                      )}
                      {line.kind === 'empty' && 'No activity in this period.'}
                    </td>
                  </tr>
                )}
              </Fragment>
            );
          })}
          <RowGap height={gapBelow} />
        </tbody>
      </table>
    </div>
  );
}

/** The store's record, else what the timer itself tells; the store does not hold every project. */
function projectOf(timer: Timer, projects: ReadonlyMap<string, Project>): BadgeProject | undefined {
  if (!timer.project_id) return undefined;
  return projects.get(timer.project_id) ?? { name: timer.project_name ?? '' };
}
