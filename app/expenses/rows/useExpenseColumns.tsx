/*
 * Builds the columns of the expenses table and chooses which are shown, and in what order, by the
 * width of the window. The cells get the row from the table, and everything else, such as
 * projects, categories and callbacks, from the closure that columnsOf makes. That closure is
 * memoized, with callbacks kept steady, so that the page can render often without replacing the
 * columns. Results flow back through the list: a billed expense is taken in, a deleted one is
 * removed, and a newly assigned one may cause a reload.
 */
import { useMemo } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { formatDisplayDate } from '#core/lib/time.ts';
import type { Expense } from '#core/records/expense.ts';
import type { Project } from '#core/records/project.ts';
import { useMediaQuery } from '#ui/hooks/useMediaQuery.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import type { Column } from '#ui/lists/column.ts';
import { InvoiceCell } from '../billing/InvoiceCell.tsx';
import type { ExpenseCategories } from '../categories/useExpenseCategories.ts';
import type { ExpenseList } from '../list/useExpenseList.ts';
import { moneyKindOf } from '../moneyKindOf.ts';
import { CategoryCell } from './CategoryCell.tsx';
import { ClientCell } from './ClientCell.tsx';
import { ExpenseActions } from './ExpenseActions.tsx';
import { ExpenseNote } from './ExpenseNote.tsx';
import { KindCell } from './KindCell.tsx';
import { ProjectCell } from './ProjectCell.tsx';
import { SourceBadge } from './SourceBadge.tsx';

interface ExpenseSteps {
  readonly list: ExpenseList;
  readonly categories: ExpenseCategories;
  /** Those that can be picked. */
  readonly projects: readonly Project[];
  readonly onSplit: (expense: Expense) => void;
  /** Opens "Where this expense went". */
  readonly onShowBilled: (expense: Expense) => void;
}

/**
 * What the cells can reach besides their row. Each member is also a dependency of the memo below,
 * so one that is added here has to be added there, or cells would go on using an old value.
 */
type RowSteps = Pick<ExpenseSteps, 'categories' | 'projects' | 'onSplit' | 'onShowBilled'> & {
  readonly take: ExpenseList['take'];
  readonly remove: ExpenseList['remove'];
  readonly onAssigned: () => void;
};

/** They stay the same while nothing changes that all rows show. */
export function useExpenseColumns({ list, categories, projects, ...steps }: ExpenseSteps): readonly Column<Expense>[] {
  // The filter and reload serve just the steady onAssigned below, so they needn't be dependencies
  // of the memo. With the status filter at 'all' an assignment can't move a row out of view by
  // status, and no reload is made.
  const { filters, take, remove, reload } = list;
  // The page writes these callbacks anew on each render. Passed on as they are, they would defeat
  // the memo.
  const onSplit = useSteadyCallback(steps.onSplit);
  const onShowBilled = useSteadyCallback(steps.onShowBilled);
  // It may belong to another list by now.
  const onAssigned = useSteadyCallback(() => void (filters.statusFilter !== 'all' && reload()));
  // The same width as Tailwind's md by default, so the choice of columns changes together with the
  // max-md classes in the cells.
  const isStacked = useMediaQuery('(width < 48rem)');
  // New columns mean new cell functions for all rows, so this runs only when something they close
  // over, or the layout, has changed.
  return useMemo(() => {
    const columns = columnsOf({ categories, projects, take, remove, onSplit, onShowBilled, onAssigned });
    return (isStacked ? ON_PHONES : IN_TABLE).map((name) => columns[name]);
  }, [categories, projects, take, remove, onSplit, onShowBilled, onAssigned, isStacked]);
}

/**
 * The order on wide screens, from left to right. Since the names are literal types, one that
 * columnsOf doesn't define is a type error where the columns are looked up.
 */
const IN_TABLE = [
  'date',
  'note',
  'amount',
  'kind',
  'quickbooks',
  'category',
  'project',
  'client',
  'source',
  'invoice',
  'actions',
] as const;
/** Two in a line, below the note and its amount. */
const ON_PHONES = ['note', 'amount', 'kind', 'source', 'project', 'invoice', 'actions'] as const;

const QB_HINT = 'What QuickBooks calls this expense. Read-only here, since QuickBooks owns it.';
const KIND_HINT =
  'Overhead = real cost. Resale = passes through to client invoice. Pass-through = revenue-neutral (billed at exact cost).';
const PROJECT_HINT =
  "Attach an expense to a project so it counts toward that project's profitability (revenue − labor − expenses). Unattached expenses stay uncategorized and don't appear in any per-project view. Picking a project also fills the client.";

/**
 * The order of the keys has no effect here; the two lists above decide it. Using satisfies checks
 * each entry as a column and still keeps the exact keys, which the lookup by name relies on.
 */
const columnsOf = ({ categories, projects, take, remove, onSplit, onShowBilled, onAssigned }: RowSteps) =>
  ({
    date: {
      head: 'Date',
      width: 132,
      cell: ({ report_at }) => <span className="whitespace-nowrap">{formatDisplayDate(report_at)}</span>,
    },
    note: {
      head: () => 'Description', // a function stays above the rows on phones
      width: 184,
      grows: true,
      onPhone: 'title',
      cell: (expense) => <ExpenseNote expense={expense} />,
    },
    amount: {
      head: () => 'Amount',
      width: 88,
      kind: 'number',
      onPhone: 'key',
      // In this cell the name expense stands for the amount, a field of the record, not for the
      // record as in the other cells.
      cell: ({ expense, kind }) => <Money amount={expense} kind={moneyKindOf(kind)} className="font-semibold" />,
    },
    kind: {
      head: 'Kind',
      hint: KIND_HINT,
      width: 128,
      onPhone: 'subtitle',
      cell: (expense) => <KindCell expense={expense} />,
    },
    quickbooks: {
      head: <span className="underline decoration-dotted underline-offset-3">QuickBooks</span>,
      hint: QB_HINT,
      width: 88,
      // A long name is cut off in the badge, so the title carries it whole. Null and an empty name
      // both show the dash.
      cell: ({ quickbooks_category: name }) =>
        name ? (
          <span className="tlm-badge badge-primary max-w-full" title={name}>
            <span className="truncate">{name}</span>
          </span>
        ) : (
          <span className="text-ink-3">—</span>
        ),
    },
    category: {
      head: 'Category',
      hint: 'Your own category. Yours alone — it is not sent to QuickBooks.',
      width: 156,
      cell: (expense) => <CategoryCell expense={expense} categories={categories} />,
    },
    project: {
      head: 'Project',
      hint: PROJECT_HINT,
      width: 124,
      onPhone: 'subtitle',
      // The cell calls onAssigned after a successful change only, so a refused one causes no
      // reload.
      cell: (expense) => <ProjectCell expense={expense} projects={projects} onAssigned={onAssigned} />,
    },
    client: { head: 'Client', width: 118, cell: (expense) => <ClientCell expense={expense} /> },
    source: { head: 'Source', width: 84, onPhone: 'end', cell: (expense) => <SourceBadge expense={expense} /> },
    invoice: {
      head: 'Invoice',
      width: 132,
      kind: 'controls',
      onPhone: 'end',
      // Billing yields a single changed expense, but take expects a list of them, hence the array.
      cell: (expense) => (
        <InvoiceCell expense={expense} onShowBilled={onShowBilled} onBilled={(billed) => take([billed])} />
      ),
    },
    actions: {
      head: <span className="sr-only">Actions</span>,
      width: 112,
      kind: 'controls',
      onPhone: 'whole',
      // ExpenseActions calls remove once the deletion is through, which takes the row out without
      // loading the list again.
      cell: (expense) => <ExpenseActions expense={expense} onSplit={onSplit} onRemoved={remove} />,
    },
  }) satisfies Readonly<Record<string, Column<Expense>>>;
