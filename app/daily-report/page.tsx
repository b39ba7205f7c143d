import { useCallback, useState } from 'react';
import { useChosenProjects } from '#components/reports/useChosenProjects.ts';
import { useReportRequest } from '#components/reports/useReportRequest.ts';
import { withSavedTimer } from '#components/reports/withSavedTimer.ts';
import { EditTimerModal } from '#components/timers/edit/EditTimerModal.tsx';
import type { Timer } from '#core/records/timer.ts';
import { getInvoiceableTimers, type InvoiceableFilter } from '#core/services/timerLists.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { DailyReportFilterPanel } from './DailyReportFilterPanel.tsx';
import { DailyReportTable } from './DailyReportTable.tsx';
import { useOwnTimeChange } from './useOwnTimeChange.ts';

const loadTimers = (filter: InvoiceableFilter, signal: AbortSignal) =>
  getInvoiceableTimers({ ...filter, personal_tz: 1 }, signal);

/** The person's own time of a period, with what it earned. */
export default function DailyReportPage() {
  const chosenProjects = useChosenProjects('daily-report');
  const [timers, setTimers] = useState<readonly Timer[]>([]);
  const [opened, setOpened] = useState<Timer>();
  const take = useCallback((answer: { readonly timers: readonly Timer[] }) => setTimers(answer.timers), []);
  const { isLoading, ask, refresh, retry } = useReportRequest(loadTimers, take);
  useOwnTimeChange(refresh);

  return (
    <main className="tlm-main flex flex-col gap-4">
      <DailyReportFilterPanel {...chosenProjects} onChangeFilter={ask} />
      {retry && <FailureNotice onRetry={retry}>Couldn't load the report.</FailureNotice>}
      <DailyReportTable timers={timers} isLoading={isLoading} hasFailed={retry !== undefined} onOpen={setOpened} />
      <EditTimerModal
        timer={opened}
        onClose={() => setOpened(undefined)}
        onUpdateTimer={(saved) => setTimers((listed) => withSavedTimer(listed, saved))}
        onDeleteTimer={(gone) => setTimers((listed) => listed.filter(({ id }) => id !== gone))}
      />
    </main>
  );
}
