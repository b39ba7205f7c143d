import { useState } from 'react';
import { useChosenProjects } from '#components/reports/filters/useChosenProjects.ts';
import { useTimerReport } from '#components/reports/useTimerReport.ts';
import { withSavedTimer } from '#components/reports/withSavedTimer.ts';
import { EditTimerModal } from '#components/timers/edit/EditTimerModal.tsx';
import type { Timer } from '#core/records/timer.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { DailyReportFilterPanel } from './DailyReportFilterPanel.tsx';
import { DailyReportTable } from './DailyReportTable.tsx';
import { useOwnTimeChange } from './useOwnTimeChange.ts';

const IN_OWN_ZONE = { personal_tz: 1 } as const;

/** The person's own time of a period, with what it earned. */
export default function DailyReportPage() {
  const chosenProjects = useChosenProjects('daily-report');
  const { answer, isLoading, failure, reload, setFilter, changeTimers } = useTimerReport(IN_OWN_ZONE);
  const [opened, setOpened] = useState<Timer>();
  useOwnTimeChange(() => void reload());

  return (
    <main className="tlm-main flex flex-col gap-4">
      <DailyReportFilterPanel {...chosenProjects} onChangeFilter={setFilter} />
      <DailyReportTable
        timers={answer?.timers}
        isLoading={isLoading}
        failure={failure && <FailureNotice onRetry={reload}>Couldn't load the report.</FailureNotice>}
        onOpen={setOpened}
      />
      <EditTimerModal
        timer={opened}
        onClose={() => setOpened(undefined)}
        onUpdateTimer={(saved) => changeTimers((listed) => withSavedTimer(listed, saved))}
        onDeleteTimer={(gone) => changeTimers((listed) => listed.filter(({ id }) => id !== gone))}
      />
    </main>
  );
}
