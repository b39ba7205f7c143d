/*
 * Puts together year and month, status cards, filters, table and pagers, all fed by the one
 * `list`. The controls call `change` or `choosePage` on it, and the rows come back as its
 * `invoices`. `shownChoice` is set while the rows answer another choice than the present one.
 * Together with `failure` it decides whether the table is dimmed under a loading note or reports
 * what went wrong.
 */
import { useMemo, useRef } from 'react';
import { useClient } from '#components/clients/useClient.ts';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import type { Invoice } from '#core/records/invoice.ts';
import type { InvoiceSort } from '#core/services/invoices.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { lastPage } from '#ui/lists/lastPage.ts';
import { nextDirection } from '#ui/lists/nextDirection.ts';
import { PageFoot } from '#ui/lists/PageFoot.tsx';
import { Pager } from '#ui/lists/Pager.tsx';
import { useSelection } from '#ui/lists/useSelection.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { describeChoice } from './describeChoice.ts';
import { PAGE_SIZE } from './invoiceChoice.ts';
import { InvoiceFilters } from './InvoiceFilters.tsx';
import { MonthFilter } from './MonthFilter.tsx';
import { StatusCards } from './StatusCards.tsx';
import type { InvoiceList } from './useInvoiceList.ts';
import { YearTabs } from './YearTabs.tsx';

interface InvoicesTabProps {
  readonly list: InvoiceList;
  readonly columns: readonly Column<Invoice>[];
}

/**
 * Names a row by its `invoice_id`, while the selection that carries this function is keyed by
 * `id`.
 */
const nameOf = ({ invoice_id }: Invoice) => `invoice ${invoice_id}`;

/** The company's invoices, with what narrows them down. */
export function InvoicesTab({ list, columns }: InvoicesTabProps) {
  const { filters, change, invoices, shownChoice, failure, page, total, totals, choosePage } = list;
  // The client of the rows on screen, which may be another than the one in `filters`.
  const shownClient = useClient(shownChoice?.client)?.name;
  const shown = shownChoice && describeChoice(shownChoice, shownClient);
  // A failure ends this state: the dimming and the note go, and the report says instead what is
  // still shown.
  const isOutdated = shown !== undefined && failure === undefined;
  // Words for the report when no earlier choice describes what is on screen. Without rows only the
  // sums can be left, and without those there is nothing to name.
  const former = invoices ? 'the former ones' : totals && 'the sums of your last visit';
  const selection = { ...useSelection<Invoice['id']>(), nameOf };

  // The present sorting is read in the updater, not from the rendered `filters`, so a second quick
  // click builds upon the first.
  const sort = useSteadyCallback((key: string) => {
    change(({ sort: sorted, order }) => ({
      sort: key as InvoiceSort,
      order: nextDirection(key, { key: sorted, direction: order }),
    }));
  });
  const sorting = useMemo(
    () => ({ key: filters.sort, direction: filters.order, onSort: sort }),
    [filters.sort, filters.order, sort],
  );

  const table = useRef<HTMLDivElement>(null);
  /** Whoever has read a page to its end goes on at the beginning of the next. */
  const turnPage = (chosen: number) => {
    choosePage(chosen);
    // A negative top means that the table begins above the window: at -400 it is scrolled to, at
    // 12 the page stays where it is. The `scroll-mt` on the same element keeps it clear of the
    // app's top offset.
    if (table.current!.getBoundingClientRect().top < 0) table.current!.scrollIntoView();
  };

  // The upper pager appears with more than one page and leaves the scroll position alone; the foot
  // uses `turnPage`. `lastPage` counts from 0, hence the + 1: 12 invoices end on page 1, which
  // makes 2 pages. The dimming waits 300 ms, so a quicker answer does not make the table flicker.
  return (
    <div className="@container flex flex-col gap-3">
      <div className="flex items-center justify-between gap-3">
        <YearTabs {...list} />
        <MonthFilter month={filters.month} onChange={(month) => change({ month })} />
      </div>
      <StatusCards {...list} />
      <div
        role="group"
        aria-label="Filters"
        tabIndex={-1} // gets the focus of what resets them
        className="mt-1 -mb-1 flex flex-wrap items-center gap-2 outline-none"
      >
        <InvoiceFilters {...list} />
        {total > PAGE_SIZE && (
          <span className="ml-auto @max-[1100px]:hidden">
            <Pager
              label="Pages, above the list"
              page={page}
              count={lastPage(total, PAGE_SIZE) + 1}
              onChoose={choosePage}
            />
          </span>
        )}
      </div>
      <div ref={table} aria-busy={isOutdated} className="relative scroll-mt-[calc(var(--app-top-offset)+12px)]">
        <div className={`transition-opacity ${isOutdated ? 'opacity-60 delay-300' : ''}`}>
          <DataTable
            label="Invoices"
            columns={columns}
            rows={invoices}
            selection={selection}
            sorting={sorting}
            empty="No invoice available"
            failure={
              failure !== undefined && (
                <ReportFailure what="the invoices" failure={failure} shown={shown ?? former} onRetry={list.reload} />
              )
            }
          />
        </div>
        {isOutdated && (
          <p
            role="status"
            className="tlm-card absolute inset-x-0 top-12 mx-auto flex w-fit max-w-[calc(100%-24px)] animate-[tlm-appear_0.2s_0.8s_backwards] items-center gap-2 px-4 py-2 text-12 text-ink-2 shadow-pop"
          >
            <Spinner />
            Loading. You still see {shown}.
          </p>
        )}
      </div>
      <PageFoot page={page} pageSize={PAGE_SIZE} total={invoices && total} onChoose={turnPage} />
    </div>
  );
}
