import { useMemo } from 'react';
import { timerName } from '#components/reports/timerName.ts';
import type { Timer } from '#core/records/timer.ts';
import type { ContractProgress } from '#core/services/timerLists.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import type { Selection } from '#ui/lists/useSelection.ts';
import type { ClientGroup } from './groupTimersByClientAndContract.ts';
import { WAY_TO_BAR } from './MoveBar.tsx';
import { reviewColumns } from './reviewColumns.tsx';
import { reviewLines } from './reviewLines.tsx';

interface TimerReviewTableProps {
  readonly groups: readonly ClientGroup[];
  /** By contract id. */
  readonly progress: Readonly<Record<string, ContractProgress>> | undefined;
  readonly selection: Selection<Timer['id']>;
  /** Whether there is another contract to move them to. */
  readonly isMovable: boolean;
  readonly onOpen: (timer: Timer) => void;
  readonly onReview: (timer: Timer) => Promise<void>;
}

/** The timers under their clients and contracts. */
export function TimerReviewTable({ groups, progress, selection, isMovable, onOpen, onReview }: TimerReviewTableProps) {
  const columns = useMemo(() => reviewColumns(onReview), [onReview]);
  const lines = useMemo(() => reviewLines(groups, progress), [groups, progress]);
  return (
    <DataTable
      label="Timers"
      columns={columns}
      rows={lines}
      selection={{ ...selection, nameOf: timerName, hasAll: false, next: isMovable && WAY_TO_BAR }}
      onOpen={onOpen}
    />
  );
}
