/*
 * Lets the user search a client's invoices by amount or number, page through them and pick one.
 * The search and its result both come from `invoices`: each change goes to `find` with just the
 * part that changed, and `found` can still be the answer to an earlier search. Because of that,
 * rows, page and failure text have to tell what was asked last from what is on show. A pick by
 * radio or by opening a row ends in `onChoose`.
 */
import { type KeyboardEvent, useId, useMemo } from 'react';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import { readDay } from '#core/lib/time.ts';
import type { Invoice } from '#core/records/invoice.ts';
import { FieldError } from '#ui/forms/FieldError.tsx';
import { RadioInput } from '#ui/forms/RadioInput.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { PageFoot } from '#ui/lists/PageFoot.tsx';
import { AmountCell } from '../../rows/MoneyCells.tsx';
import { PAGE_SIZE, type useClientInvoices } from './useClientInvoices.ts';

interface InvoiceChooserProps {
  readonly invoices: ReturnType<typeof useClientInvoices>;
  readonly hasClient: boolean;
  readonly chosen: Invoice | undefined;
  readonly onChoose: (invoice: Invoice) => void;
}

/** A client's invoices, of which one gets a part of what came in. */
export function InvoiceChooser({ invoices, hasClient, chosen, onChoose }: InvoiceChooserProps) {
  const { search, find, found, failure, retry, isLoading, error } = invoices;
  // Only the id goes into the columns, so a newly loaded object for the same invoice doesn't
  // rebuild them.
  const chosenId = chosen?.id;
  const errorId = useId();
  // Stays the same while the user types a search, provided that the caller passes a steady
  // `onChoose`.
  const columns = useMemo<readonly Column<Invoice>[]>(
    () => [
      {
        head: '#',
        width: 92,
        onPhone: 'title',
        // A checked radio fires no change event when it is clicked again, so the click is what
        // chooses, and `readOnly` tells React that `checked` has no change handler on purpose.
        // Enter doesn't check a radio by itself, so it gets its own handler.
        cell: (invoice) => (
          <div>
            <label className="flex cursor-pointer items-center gap-3">
              <RadioInput
                name={`invoice ${invoice.id}`} // each by itself: choosing closes the list, so arrow keys must not do it
                aria-label={`Invoice ${invoice.invoice_id}`}
                checked={invoice.id === chosenId}
                readOnly
                onClick={() => onChoose(invoice)} // also the one that is chosen already
                onKeyDown={(event) => isEnter(event) && onChoose(invoice)}
              />
              <span className="max-md:before:content-['#']">{invoice.invoice_id}</span>
            </label>
            {invoice.status === 'voided' && <small className="ml-7 block text-ink-3">Voided</small>}
          </div>
        ),
      },
      {
        head: 'Recipient',
        width: 180,
        grows: true,
        onPhone: 'whole',
        cell: (invoice) => <Recipient invoice={invoice} />,
      },
      {
        head: 'Amount',
        width: 120,
        kind: 'number',
        onPhone: 'key',
        cell: (invoice) => <AmountCell invoice={invoice} />,
      },
      { head: 'Start Date', width: 112, onPhone: 'fact', cell: ({ start_date }) => dayText(start_date) },
      { head: 'End Date', width: 112, onPhone: 'fact', cell: ({ end_date }) => dayText(end_date) },
    ],
    [chosenId, onChoose],
  );
  // This return has to stay below the hooks, which must run in the same order on each render.
  if (!hasClient) return <p className="text-12 text-ink-3">Choose a client first.</p>;
  // While a new search loads, the old rows stay, dimmed and inert; only the first load shows the
  // table as loading. After a failure the foot keeps the page of the rows on show. If page 0 is
  // shown and page 1 failed, the foot stays at 0, choosing 1 again equals `search.page` and
  // retries, and another page starts a new `find`. Pages count from 0, and `describeSearch` adds 1
  // for the reader.
  return (
    <div className="w-full">
      <div className="mb-1 grid grid-cols-2 gap-2 max-md:grid-cols-1">
        <div>
          <TextInput
            size="sm"
            inputMode="decimal"
            aria-label="Search invoice by amount"
            placeholder="Search invoice by amount"
            value={search.amount}
            aria-invalid={error !== undefined}
            aria-describedby={error && errorId}
            onChange={({ target }) => find({ amount: target.value })}
            onKeyDown={isEnter}
          />
          <FieldError id={errorId} text={error} />
        </div>
        <TextInput
          size="sm"
          aria-label="Search invoice by id"
          placeholder="Search invoice by id"
          value={search.number}
          onChange={({ target }) => find({ number: target.value })}
          onKeyDown={isEnter}
        />
      </div>
      {/* What is about to be replaced can't be chosen. */}
      <div className={isLoading && found ? 'opacity-60' : ''} inert={isLoading}>
        <DataTable
          label="Invoices"
          className=""
          columns={columns}
          rows={found?.invoices}
          isLoading={isLoading && !found}
          failure={
            failure !== undefined && (
              <ReportFailure
                what="the invoices"
                failure={failure}
                shown={found && describeSearch(found.asked)}
                onRetry={retry}
              />
            )
          }
          empty="No invoice available"
          onOpen={onChoose}
        />
      </div>
      {found && (
        <PageFoot
          page={failure === undefined ? search.page : found.asked.page}
          pageSize={PAGE_SIZE}
          total={found.totalInvoices}
          onChoose={(page) => (page === search.page ? void retry() : find({ page }))}
        />
      )}
    </div>
  );
}

/** Enter doesn't save the whole payment here. */
function isEnter(event: KeyboardEvent): boolean {
  // Other keys keep their normal effect. The search fields use this directly as their handler and
  // ignore the answer; the radio chooses when it is true.
  if (event.key !== 'Enter') return false;
  event.preventDefault();
  return true;
}

type Found = NonNullable<InvoiceChooserProps['invoices']['found']>;

/** "page 2 of all", "page 1 of “10” · $50.00" */
const describeSearch = ({ number, amount, page }: Found['asked']): string =>
  `page ${page + 1} of ${[number && `“${number}”`, amount && `$${amount}`].filter(Boolean).join(' · ') || 'all'}`;

/**
 * An empty name counts as missing, so `to_client` steps in for it, and then the dash.
 */
const Recipient = ({ invoice: { client, to_client, projects } }: { readonly invoice: Invoice }) => (
  <>
    <strong className="font-semibold">{client?.name || to_client?.name || '—'}</strong>
    {projects.map(({ name }) => (
      <small key={name} className="block text-ink-3">
        {name}
      </small>
    ))}
  </>
);

/**
 * A dash stands for a day that gives no date, so the cell is never blank.
 */
const dayText = (day: string | null) => readDay(day)?.format('MMM DD YYYY') ?? '—';
