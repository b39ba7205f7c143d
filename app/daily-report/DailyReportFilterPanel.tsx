/*
 * Shows the filters of the daily report and passes each choice on to `useReportFilters`, which
 * holds them for the `owner`. Clients, projects and the user come from the app's state. The chosen
 * clients and the two active switches decide how projects are grouped for their column, while the
 * columns, chips, dates and checkbox all report back through the same `change`, each with just the
 * fields it alters.
 */
import { useMemo } from 'react';
import { ClientColumn } from '#components/reports/filters/ClientColumn.tsx';
import { groupChosenProjects } from '#components/reports/filters/groupChosenProjects.ts';
import { PeriodChoice } from '#components/reports/filters/PeriodChoice.tsx';
import { ProjectColumn } from '#components/reports/filters/ProjectColumn.tsx';
import { ReportFilterFrame } from '#components/reports/filters/ReportFilterFrame.tsx';
import { SelectedFilterChips } from '#components/reports/filters/SelectedFilterChips.tsx';
import { type ReportFilterOwner, useReportFilters } from '#components/reports/filters/useReportFilters.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { FilterCheckbox } from '#ui/forms/FilterCheckbox.tsx';
import { type DailyFilters, startDailyFilters, toDailyQuery } from './dailyFilters.ts';
import { ReportLimit } from './ReportLimit.tsx';

/** Pixels: five rows, so that the timers are in view as well. */
const LIST_HEIGHT = 168;

/** Chooses which of the person's own time is reported. */
export function DailyReportFilterPanel(owner: ReportFilterOwner) {
  const { clients, projects, userData } = useAppContext().state;
  const report = {
    page: 'daily-report',
    start: startDailyFilters,
    // The user's own id goes into the query, which ties the report to that person's time.
    // `userData` has to be loaded by the time a query is made; rendering the panel doesn't need
    // it.
    toQuery: (chosen: DailyFilters) => toDailyQuery(chosen, userData!.companyUser.id),
  } as const;
  const { filters, change } = useReportFilters(report, owner);
  const { selectedClients, selectedProjects, isActiveClient, isActiveProject, anytime } = filters;

  // Depends on the single filters instead of the whole object, so that a new date or a click on
  // "Show Paid" doesn't group the projects again.
  const projectGroups = useMemo(
    () => groupChosenProjects({ selectedClients, isActiveClient, isActiveProject }, clients, projects),
    [selectedClients, isActiveClient, isActiveProject, clients, projects],
  );

  // Both limits send their day and their tick together and set `anytime` to false, since a chosen
  // date would contradict it. Changing the start leaves the end as it was, and the other way
  // round.
  return (
    <ReportFilterFrame
      title="Daily Report"
      listed="Clients, projects"
      lists={
        <>
          <ClientColumn clients={clients} filters={filters} onChange={change} height={LIST_HEIGHT} />
          <ProjectColumn projects={projectGroups} filters={filters} onChange={change} height={LIST_HEIGHT} />
        </>
      }
      chips={
        <SelectedFilterChips
          selectedClients={selectedClients}
          selectedProjects={selectedProjects}
          clients={clients}
          projects={projects}
          onChange={change}
        />
      }
    >
      <ReportLimit
        id="start_date"
        label="Start Date"
        day={filters.startDate}
        isUsed={filters.useStartDate}
        isAnytime={anytime}
        onChange={(startDate, useStartDate) => change({ startDate, useStartDate, anytime: false })}
      />
      <ReportLimit
        id="end_date"
        label="End Date"
        day={filters.endDate}
        isUsed={filters.useEndDate}
        isAnytime={anytime}
        onChange={(endDate, useEndDate) => change({ endDate, useEndDate, anytime: false })}
      />
      <PeriodChoice isAnytime={anytime} onChange={change}>
        <FilterCheckbox
          id="check_show_paid"
          label="Show Paid"
          isChecked={filters.showPaid}
          onChange={(showPaid) => change({ showPaid })}
        />
      </PeriodChoice>
    </ReportFilterFrame>
  );
}
