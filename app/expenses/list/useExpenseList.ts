import { useEffect, useState } from 'react';
import { expenseEdits } from '#core/expenses/expenseEdits.ts';
import { followExpenses } from '#core/expenses/expenseLists.ts';
import type { Expense, ExpenseTotals } from '#core/records/expense.ts';
import { type CountedCategory, type ExpensePage, getExpenses } from '#core/services/expenses.ts';
import { changeRow } from '#core/store/lists.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { type MoreState, usePages } from '#ui/loading/usePages.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import type { ExpenseFilters } from './expenseFilters.ts';
import { readFilters, storeFilters } from './filterStorage.ts';
import { stillMatches } from './stillMatches.ts';
import { toExpenseQuery } from './toExpenseQuery.ts';

/** The company's expenses, as far as they are loaded, and what follows from changes made anywhere on the page. */
export interface ExpenseList {
  readonly filters: ExpenseFilters;
  readonly change: (changes: Partial<ExpenseFilters>) => void;
  /** None until the first are loaded. While others load, those that were there; when that fails, none. */
  readonly rows: readonly Expense[] | undefined;
  /** Of all that match, loaded or not; none while they aren't known. */
  readonly totals: ExpenseTotals | undefined;
  /** How many rows there are once all pages are loaded, with those that were sorted and stay in view. */
  readonly rowCount: number;
  /** What QuickBooks calls the company's expenses. */
  readonly qbCategories: readonly CountedCategory[];
  /** Those that the filters ask for aren't there yet. */
  readonly isLoading: boolean;
  readonly failure: string | undefined;
  readonly more: MoreState | undefined;
  /** What the server has of some expenses by now: their rows follow, and the figures above them load again. */
  readonly take: (changed: readonly Expense[]) => void;
  /** For one that is deleted. */
  readonly remove: (expense: Expense) => void;
  /** Loads all pages that are there anew, in their place. */
  readonly reload: () => Promise<void>;
}

const PAGE_SIZE = 200;
/** Milliseconds: several changes may come at once. */
const TOGETHER = 50;
const NO_CATEGORIES: readonly CountedCategory[] = [];
const NO_EXPENSES: ExpenseTotals = { count: 0, sum: 0 };

/** The functions stay the same. */
export function useExpenseList(): ExpenseList {
  const { getItem } = useAppContext();
  const [filters, setFilters] = useState(readFilters);
  useEffect(() => storeFilters(filters, getItem('userData')), [filters, getItem]);
  const change = useSteadyCallback((changes: Partial<ExpenseFilters>) => setFilters((now) => ({ ...now, ...changes })));

  const query = toExpenseQuery(filters);
  const key = JSON.stringify(query);
  /** Since which load a row has another description: only the server knows whether and where it lists it now. */
  const [describedAnew, setDescribedAnew] = useState<ReadonlyMap<Expense['id'], number>>(new Map());
  const isByDescription = query.q !== undefined || query.sort === 'description';
  const isCounted = (row: Expense): boolean | undefined =>
    expenseEdits.of(row.id)
      ? undefined
      : stillMatches(row, query) && !(isByDescription && describedAnew.get(row.id) === loads);
  const pages = usePages<ExpensePage & { readonly following: number }, Expense>(
    key,
    async ({ offset, overlap }, signal) => {
      const page = await getExpenses({ ...query, limit: PAGE_SIZE + overlap, offset }, signal);
      return page.success ? { ...page, following: Math.max(0, page.matching - offset - page.rows.length) } : page;
    },
    ({ rows, following }) => ({ rows, hasMore: following > 0 }),
    undefined,
    { isCounted }, // one that comes twice does no harm, one that is left out would
  );
  const { loads, failure: listFailure } = pages;

  // The figures come with each page. After a change here they are asked for alone, until the list is loaded anew.
  const load = `${loads} ${key}`;
  const [changedLoad, setChangedLoad] = useState<string>();
  const figures = useRequest(changedLoad === load ? load : undefined, (signal) =>
    getExpenses({ ...query, limit: 1, offset: 0 }, signal),
  );
  const updateFigures = useDebouncedCallback(() => {
    if (changedLoad === load) void figures.reload();
    else setChangedLoad(load);
  }, TOGETHER);

  const answer = figures.data ?? pages.latest;
  const [lastAnswer, setLastAnswer] = useState(answer);
  if (answer && answer !== lastAnswer) setLastAnswer(answer);
  const hasFormer = pages.data !== undefined || listFailure === undefined;
  const shown = hasFormer && figures.failure === undefined ? (answer ?? lastAnswer) : undefined;

  const edit = (changed: (rows: readonly Expense[]) => readonly Expense[]) => {
    pages.change(changed);
    updateFigures();
  };
  const take = useSteadyCallback((changed: readonly Expense[]) => {
    const rewritten = changed.filter(({ id, notes }) =>
      (pages.data ?? pages.previous)?.some((row) => row.id === id && row.notes !== notes),
    );
    if (rewritten.length > 0) {
      setDescribedAnew((now) => new Map([...now, ...rewritten.map(({ id }) => [id, loads] as const)]));
    }
    edit((rows) => changed.reduce((all, expense) => changeRow(all, expense.id, () => expense), rows));
  });
  const remove = useSteadyCallback(({ id }: Expense) => edit((rows) => rows.filter((row) => row.id !== id)));
  const { reload } = pages;
  useRefetchOnReturn(() => void reload());
  useEffect(() => followExpenses({ take, reload }), [take, reload]);

  const rows = pages.data ?? (hasFormer ? pages.previous : undefined);
  return {
    filters,
    change,
    rows,
    totals: shown && (shown.totals ?? NO_EXPENSES),
    rowCount: (rows?.length ?? 0) + (pages.latest?.following ?? 0),
    qbCategories: lastAnswer?.qb_categories ?? NO_CATEGORIES,
    isLoading: pages.isLoading,
    failure: listFailure ?? figures.failure,
    more: pages.more,
    take,
    remove,
    reload,
  };
}
