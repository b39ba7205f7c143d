import { type ReactNode, useMemo } from 'react';
import { timerName } from '#components/reports/timerName.ts';
import type { Timer } from '#core/records/timer.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { useSelection } from '#ui/lists/useSelection.ts';
import { dailyColumns } from './dailyColumns.tsx';
import { ExportChoice } from './ExportChoice.tsx';

interface DailyReportTableProps {
  /** None while no report is there: then nothing is known of their sums either. */
  readonly timers: readonly Timer[] | undefined;
  readonly isLoading: boolean;
  readonly failure: ReactNode;
  readonly onOpen: (timer: Timer) => void;
}

/** The timers with what they earned, each to be opened, and to be exported when selected. */
export function DailyReportTable({ timers, ...state }: DailyReportTableProps) {
  const selection = useSelection<Timer['id']>();
  const { selected } = selection;
  const chosen = useMemo(() => timers?.filter(({ id }) => selected.has(id)) ?? [], [timers, selected]);
  return (
    <section aria-label="Timers" className="tlm-card">
      <ExportChoice timers={chosen} />
      <DataTable
        label="Timers"
        className="border-t border-line"
        columns={dailyColumns}
        rows={timers}
        selection={{ ...selection, nameOf: timerName }}
        empty="No data available"
        {...state}
      />
    </section>
  );
}
