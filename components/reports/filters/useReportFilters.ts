import { useEffect, useEffectEvent, useState } from 'react';
import type { Client } from '#core/records/client.ts';
import type { InvoiceableFilter } from '#core/services/timerLists.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { useLoadedClients } from '../useLoadedClients.ts';
import type { TimeFilters } from './reportFilters.ts';
import {
  reportFiltersToQuery,
  type ReportPage,
  saveReportFilters,
  writeReportFiltersToUrl,
} from './reportFilterStore.ts';
import { choosesPeriod } from './reportPeriods.ts';
import type { ChosenProjects } from './useChosenProjects.ts';
import { useNewVisit } from './useNewVisit.ts';

export interface ReportFilterOwner extends ChosenProjects {
  /** Told what to ask the server for: at first, and after every change. */
  readonly onChangeFilter: (filter: InvoiceableFilter) => void;
}

interface Report<Filters> {
  readonly page: ReportPage;
  readonly start: (page: ReportPage) => Filters;
  /** What the server is asked for. A day that is used though none is set comes as an empty text. */
  readonly toQuery: (filters: Filters, clients: readonly Client[]) => InvoiceableFilter;
}

/** The filters of a report, kept in the tab and in the page's address, and what changes some of them. */
export function useReportFilters<Filters extends TimeFilters>(report: Report<Filters>, owner: ReportFilterOwner) {
  const { page, toQuery } = report;
  const { onChangeFilter, selectedClients, selectedProjects, setSelectedClients, setSelectedProjects } = owner;
  const { clients } = useAppContext().state;
  const [own, setOwn] = useState(() => report.start(page));
  const filters: Filters = { ...own, selectedClients, selectedProjects };

  const change = (changes: Partial<Filters>) => {
    if (changes.selectedClients) setSelectedClients(changes.selectedClients);
    if (changes.selectedProjects) setSelectedProjects(changes.selectedProjects);
    setOwn((now) => ({ ...now, ...changes, ...(choosesPeriod(changes) && { isPeriodChosen: true }) }));
  };

  useLoadedClients();
  const query = toQuery(filters, clients);
  const apply = useEffectEvent(() => {
    if (query.start === '') return toastError('Start Date is invalid.');
    if (query.end === '') return toastError('End Date is invalid.');
    onChangeFilter(query);
    saveReportFilters(page, filters);
    writeReportFiltersToUrl(reportFiltersToQuery(filters));
  });
  // With the choice itself, which the address holds: a client taken out may still come along with the one that pays for
  // it. The order in which clients are loaded makes no other report.
  const wanted = JSON.stringify([selectedClients, { ...query, client: query.client?.toSorted() }]);
  useEffect(() => apply(), [wanted]);
  useNewVisit(() => {
    const { startDate, endDate, useStartDate, useEndDate, anytime } = report.start(page);
    const period = { startDate, endDate, useStartDate, useEndDate, anytime };
    setOwn((now) => ({ ...now, ...period }));
    writeReportFiltersToUrl(reportFiltersToQuery({ ...filters, ...period }));
  });

  return { filters, change };
}
