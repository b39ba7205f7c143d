/*
 * Shows the company's expenses as sums, filters, a bulk bar and a table, all fed by the one list
 * that useExpenseList returns. The cells of the table don't open dialogs themselves: they call
 * onSplit and onShowBilled, which set the state here that the split and amortization dialogs read.
 * Added expenses come back through takeAdded, while a split makes the whole list load again.
 * During a reload the former rows and sums stay in view, dimmed, until new ones replace them.
 */
import { Plus, Receipt } from 'lucide-react';
import { useMemo, useRef, useState } from 'react';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import { groupDigits } from '#core/lib/money.ts';
import type { Expense } from '#core/records/expense.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { useSelection } from '#ui/lists/useSelection.ts';
import { MoreRows } from '#ui/loading/MoreRows.tsx';
import { AddExpenseModal } from './add/AddExpenseModal.tsx';
import { useAddedExpense } from './add/useAddedExpense.ts';
import { AmortizationModal } from './billing/AmortizationModal.tsx';
import { ExpenseBulkBar } from './bulk/ExpenseBulkBar.tsx';
import { WAY_TO_BAR } from './bulk/SelectedBar.tsx';
import { useExpenseCategories } from './categories/useExpenseCategories.ts';
import { ExpenseFilterBar } from './list/ExpenseFilterBar.tsx';
import { ExpenseSums } from './list/ExpenseSums.tsx';
import { isFiltered } from './list/isFiltered.ts';
import { QuickBooksButtons } from './list/QuickBooksButtons.tsx';
import { useExpenseList } from './list/useExpenseList.ts';
import { nameOfExpense } from './nameOfExpense.ts';
import { useExpenseColumns } from './rows/useExpenseColumns.tsx';
import { SplitExpenseModal } from './split/SplitExpenseModal.tsx';

/** Where owners sort what the company spends, and bill clients for it. */
export default function ExpensesPage() {
  const { projects: allProjects } = useAppContext().state;
  const list = useExpenseList();
  const { rows, totals, rowCount, isLoading, failure, more, filters } = list;
  const categories = useExpenseCategories(list.qbCategories);
  const [includesClosed, setIncludesClosed] = useState(false);
  // Without closed projects, just those with the status 'open' are left; one with any other status
  // drops out too. The memo keeps the array the same between renders, which matters because the
  // columns are built anew whenever it changes.
  const projects = useMemo(
    () => (includesClosed ? allProjects : allProjects.filter(({ status }) => status === 'open')),
    [allProjects, includesClosed],
  );
  const ticked = useSelection<Expense['id']>();
  // The table needs names and labels besides the ticks, whereas the bulk bar below gets the bare
  // ticks.
  const selection = { ...ticked, nameOf, allLabel: 'Select all on this page', next: WAY_TO_BAR };
  const [isAdding, setIsAdding] = useState(false);
  // The expense as the row showed it, edits included, since ExpenseActions hands over its edited
  // version. Undefined means that nothing is being split.
  const [splitting, setSplitting] = useState<Expense>();
  /** Split already: their rows stay until the list has loaded again. */
  const split = useRef(new Set<Expense['id']>());
  // The id is enough here, unlike for a split, which needs the amount and notes of the expense.
  const [billed, setBilled] = useState<Expense['id']>();
  const takeAdded = useAddedExpense(list);
  const columns = useExpenseColumns({
    list,
    categories,
    projects,
    // After a split the parent's row can still be clicked until the reload ends, so its id is
    // looked up first. A ref does for this: it is read on the click, and no render depends on it.
    onSplit: (expense) => !split.current.has(expense.id) && setSplitting(expense),
    onShowBilled: ({ id }) => setBilled(id),
  });
  /** In view is what the former filters found. */
  const isOutdated = isLoading && rows !== undefined;
  // The fade waits 300 ms, so a quick reload passes without a flicker. Once the rows are current
  // the classes go, and the delay with them, so full opacity returns without that wait.
  const look = `transition-opacity ${isOutdated ? 'opacity-60 delay-300' : ''}`;

  // The sums count as loading only while there are no totals at all; later reloads keep the old
  // ones, dimmed. The failure notice mentions earlier rows only if there are some. The line with
  // the row count gives way while more rows load or after that has failed, and is absent when
  // nothing more is to come.
  return (
    <main className="tlm-main flex flex-col gap-3">
      <header className="flex flex-wrap items-start gap-2">
        <div className="flex-[1_1_30rem] max-md:basis-full">
          <h1 className="text-20 font-semibold">Expenses</h1>
          <p className="text-ink-3">
            Triage imported + manual expenses. Attribute to a project to make them count toward per-project
            profitability.
          </p>
        </div>
        <div className="flex flex-wrap gap-2 max-md:w-full max-md:*:flex-[1_1_40%]">
          <QuickBooksButtons list={list} />
          <button
            type="button"
            className="tlm-btn btn-primary max-md:-order-1 max-md:basis-full!"
            onClick={() => setIsAdding(true)}
          >
            <Plus className="tlm-i tlm-i-14" />
            Add expense
          </button>
        </div>
      </header>
      <div aria-busy={isOutdated} className={look}>
        <ExpenseSums totals={totals} isLoading={isLoading && !totals} />
      </div>
      <ExpenseFilterBar
        list={list}
        ownCategories={categories.own}
        includesClosed={includesClosed}
        onIncludeClosed={setIncludesClosed}
      />
      <ExpenseBulkBar list={list} categories={categories} projects={projects} selection={ticked} />
      <div aria-busy={isOutdated} className={look}>
        <DataTable
          label="Expenses"
          className={`tlm-card md:[&_:is(td,th)]:px-2 md:[&_tbody_td]:h-13 md:[&_tbody_td]:py-2 ${FOR_FINGERS}`}
          columns={columns}
          rows={rows}
          selection={selection}
          keepsPlace
          failure={
            failure !== undefined && (
              <ReportFailure
                what="expenses"
                failure={failure}
                shown={rows && 'those loaded before'}
                onRetry={list.reload}
              />
            )
          }
          empty={
            <span className="flex flex-col items-center gap-2 text-center">
              <Receipt className="tlm-i tlm-i-20" />
              {isFiltered(filters)
                ? 'No expenses match these filters.'
                : 'No expenses yet. Import them from QuickBooks or add one.'}
            </span>
          }
        />
        <MoreRows more={more} skeleton={<p className={FOOT}>Loading…</p>} className="mt-2" />
        {more && !more.isLoading && more.failure === undefined && (
          <p className={FOOT}>
            Showing {groupDigits(String(rows?.length ?? 0))} of {groupDigits(String(rowCount))}
          </p>
        )}
      </div>

      <AddExpenseModal isOpen={isAdding} onClose={() => setIsAdding(false)} onCreated={takeAdded} />
      <SplitExpenseModal
        expense={splitting}
        onClose={() => setSplitting(undefined)}
        onSplit={() => {
          // SplitExpenseDialog reports a split once it is done and before it closes. The id is
          // noted before the reload starts, so there is no moment at which the old row could open
          // the dialog again.
          split.current.add(splitting!.id);
          void list.reload();
        }}
      />
      <AmortizationModal expenseId={billed} onClose={() => setBilled(undefined)} />
    </main>
  );
}

/** On tablets what is chosen in a row is as high as the row allows, around text that stays where it is. */
const FOR_FINGERS =
  'md:pointer-coarse:[&_td_:is(select,[role=combobox])]:-my-2.5 md:pointer-coarse:[&_td_:is(select,[role=combobox])]:min-h-9';

/**
 * Shared by the loading text and the row count, which take turns at the foot of the table and so
 * keep the same height.
 */
const FOOT = 'py-2 text-center text-12 text-ink-3';

/**
 * Being outside the component, it is the same function on each render. A note of blanks is passed
 * over: notes '  ' with the bank description 'Parking' gives 'expense Parking'.
 */
const nameOf = (expense: Expense) => `expense ${nameOfExpense(expense)}`;
