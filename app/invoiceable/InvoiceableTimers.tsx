/*
 * Lists the timers and contracts of a report and connects ticking them with billing. The report
 * runs through memoized steps: timers are grouped by contract, the groups give the totals and the
 * rows, and with the selection they give what is chosen. That goes to InvoicingBar together with
 * the steps from useInvoicing, which can untick rows through deselect. The caller owns the
 * selection, while the set of unfolded contracts is kept here.
 */
import { ExternalLink, FileCheck, FileClock } from 'lucide-react';
import { type ReactNode, useMemo, useState } from 'react';
import type { TimerReport } from '#components/reports/useTimerReport.ts';
import { invoicePath } from '#core/lib/invoices/invoicePath.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { Timer } from '#core/records/timer.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import type { Selection } from '#ui/lists/useSelection.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import type { ChosenTime } from './billing/billedTime.ts';
import { InvoicingBar } from './billing/InvoicingBar.tsx';
import { type InvoicedList, useInvoicing } from './billing/useInvoicing.ts';
import { type ContractGroup, type GroupedTimers, groupTimersByContract } from './table/groupTimersByContract.ts';
import { columnsOfRow, invoiceableColumns } from './table/invoiceableColumns.tsx';
import {
  contractRowId,
  type InvoiceableRow,
  isContract,
  isFullyInvoiced,
  listRows,
  lookOfRow,
  nameOfRow,
} from './table/invoiceableRow.ts';
import { InvoiceableTotals } from './table/InvoiceableTotals.tsx';
import { sumTimers } from './table/sumTimers.ts';

/**
 * The props taken over from InvoicedList are passed on to useInvoicing. deselect is left out, as
 * the component makes it from the selection.
 */
interface InvoiceableTimersProps extends Omit<InvoicedList, 'deselect'> {
  /** None until there is one. */
  readonly report: TimerReport | undefined;
  /** Whether it is that of the present filter: nothing is billed from another. */
  readonly isCurrent: boolean;
  readonly isLoading: boolean;
  readonly failure: ReactNode;
  readonly selection: Selection<InvoiceableRow['id']>;
  readonly onOpen: (timer: Timer) => void;
  /** What else can be put on invoices. */
  readonly children: ReactNode;
}

/**
 * Used before there is a report, so that the groups and hourly timers are empty lists rather than
 * missing.
 */
const NOTHING: GroupedTimers = { groups: [], hourly: [] };

/** The time and contracts that wait for an invoice, and what can be done with those that are ticked. */
export function InvoiceableTimers(props: InvoiceableTimersProps) {
  const { report, isCurrent, isLoading, failure, selection, onOpen, children, ...list } = props;
  const { selected, select } = selection;
  const [open, setOpen] = useState<ReadonlySet<ContractGroup['id']>>(new Set());

  const { timers, contracts, contract_meta, voided_amount } = report ?? {};
  const grouped = useMemo(
    () => (timers ? groupTimersByContract(timers, contracts ?? [], contract_meta) : NOTHING),
    [timers, contracts, contract_meta],
  );
  // Undefined until there is a report, which lets the totals and the table tell “not there yet”
  // from a list that is empty.
  const sums = useMemo(() => timers && sumTimers(grouped, voided_amount ?? 0), [timers, grouped, voided_amount]);
  const rows = useMemo(() => timers && listRows(grouped, open), [timers, grouped, open]);
  const columns = useMemo(() => invoiceableColumns(sums), [sums]);
  const chosen = useMemo(() => chooseRows(grouped, selected), [grouped, selected]);

  const steps = useInvoicing({
    ...list,
    // Given a bill, unticks its timers and contracts alone, so other ticks stay; without one,
    // unticks everything. Contracts go through contractRowId, since the selection holds row ids,
    // not contract ids.
    deselect(billed) {
      const groups = billed?.contract_groups.map(({ contract_id }) => contractRowId(contract_id)) ?? [];
      select(billed ? [...billed.timers, ...groups] : [...selected], false);
    },
  });
  // A timer is handed to the caller; a contract folds or unfolds. delete returns true when the id
  // was in the set, which folds the group; otherwise the id is added. It works on a copy, as state
  // must not be changed in place.
  const openRow = useSteadyCallback((row: InvoiceableRow) => {
    if (!isContract(row)) return onOpen(row);
    const others = new Set(open);
    if (!others.delete(row.group.id)) others.add(row.group.id);
    setOpen(others);
  });

  // While the report isn't current the bar gets no chosen time, which switches it off, though the
  // old rows are still passed to the table. The sums cover the whole list, the contracts amount
  // just the ticked groups.
  return (
    <section aria-label="Timers" className="tlm-card flex flex-col">
      <div className="flex flex-wrap items-center justify-between max-md:contents">
        <InvoicingBar chosen={isCurrent ? chosen : undefined} hourly={grouped.hourly} steps={steps} />
        <div className="flex flex-wrap items-center justify-end gap-2 p-3 max-md:*:flex-1 md:ml-auto">
          {steps.numbers.map((number) => (
            <a key={number} href={invoicePath(number)} target="_blank" rel="noopener" className="tlm-btn btn-ghost">
              <ExternalLink className="tlm-i tlm-i-14" />
              Invoice #{number}
            </a>
          ))}
          {children}
        </div>
      </div>
      <InvoiceableTotals
        sums={sums}
        contracts={addAmounts(chosen.groups.map(({ worth }) => worth))}
        voidedAmount={voided_amount ?? 0}
        isLoading={isLoading}
      />
      <DataTable
        label="Timers"
        className="md:rounded-b-card"
        columns={columns}
        columnsOf={columnsOfRow}
        rows={rows}
        lookOf={lookOfRow}
        selection={{ ...selection, nameOf: nameOfRow, inPlaceOfBox: markOfInvoiced }}
        onOpen={openRow}
        isLoading={isLoading}
        failure={failure}
        empty={
          <div className="tlm-empty">
            <FileClock className="tlm-i" />
            No data available
          </div>
        }
      />
    </section>
  );
}

/** The ticked rows that are listed, timers in the order in which they were ticked. */
function chooseRows({ hourly, groups }: GroupedTimers, selected: ReadonlySet<InvoiceableRow['id']>): ChosenTime {
  // Going through selected rather than hourly keeps the order of ticking, and ids that aren't
  // among the hourly timers fall out. With 3 and 7 listed and 7, 9, 3 ticked, the timers are 7 and
  // 3.
  const byId = new Map<InvoiceableRow['id'], Timer>(hourly.map((timer) => [timer.id, timer]));
  return {
    timers: [...selected].flatMap((id) => byId.get(id) ?? []),
    groups: groups.filter(({ id }) => selected.has(contractRowId(id))),
  };
}

/**
 * False for a timer and for a contract that isn't fully invoiced, so those rows get no mark.
 */
const markOfInvoiced = (row: InvoiceableRow) =>
  isContract(row) &&
  isFullyInvoiced(row.group) && (
    <HoverTooltip text="Fully invoiced" className="inline-flex">
      <FileCheck className="tlm-i text-success-ink" role="img" aria-label="Fully invoiced" />
    </HoverTooltip>
  );
