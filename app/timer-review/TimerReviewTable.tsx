import { useMemo } from 'react';
import { ClientMark } from '#components/clients/ClientMark.tsx';
import type { Timer } from '#core/records/timer.ts';
import type { ContractProgress } from '#core/services/timerLists.ts';
import { LongTableBody } from '#ui/lists/LongTableBody.tsx';
import { ContractGroupHeader } from './ContractGroupHeader.tsx';
import type { ClientGroup } from './groupTimersByClientAndContract.ts';
import { TimerReviewRow } from './TimerReviewRow.tsx';
import { toReviewRows } from './toReviewRows.ts';

interface TimerReviewTableProps {
  readonly groups: readonly ClientGroup[];
  /** By contract id. */
  readonly progress: Readonly<Record<string, ContractProgress>> | undefined;
  readonly selected: ReadonlySet<Timer['id']>;
  /** Whether there is another contract to move them to. */
  readonly isMovable: boolean;
  readonly onSelect: (id: Timer['id'], isSelected: boolean) => void;
  readonly onOpen: (timer: Timer) => void;
  readonly onReview: (timer: Timer) => Promise<void>;
}

const COLUMNS = [
  ['', 'w-10'],
  ['ID', 'w-21'],
  ['Rate', 'w-36 is-num'],
  ['Project', 'w-44'],
  ['Date & Time', 'w-38'],
  ['User', 'w-14'],
  ['Unbilled', 'w-23 is-num'],
  ['Time', 'w-28 is-num'],
  ['Task', ''],
  ['Note', ''],
  ['Action', 'w-28'],
] as const;

/** The timers under their clients and contracts. */
export function TimerReviewTable({ groups, progress, selected, ...rowProps }: TimerReviewTableProps) {
  const lines = useMemo(() => toReviewRows(groups), [groups]);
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
        <LongTableBody lines={lines}>
          {(line, place) =>
            line.kind === 'timer' ? (
              <TimerReviewRow {...place} {...rowProps} timer={line.timer} isSelected={selected.has(line.timer.id)} />
            ) : (
              <tr {...place}>
                <td colSpan={COLUMNS.length} className={line.kind === 'contract' ? 'bg-canvas' : 'text-ink-3'}>
                  {line.kind === 'client' && (
                    <h2 className="flex items-center gap-2 text-14 font-semibold text-ink">
                      <ClientMark color={line.group.color ?? null} isRound />
                      {line.group.name}
                    </h2>
                  )}
                  {line.kind === 'contract' && (
                    <ContractGroupHeader entry={line.entry} progress={progress?.[line.entry.contractId ?? '']} />
                  )}
                  {line.kind === 'empty' && 'No activity in this period.'}
                </td>
              </tr>
            )
          }
        </LongTableBody>
      </table>
    </div>
  );
}
