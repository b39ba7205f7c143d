import { useMemo, useState } from 'react';
import type { ExpenseCategory } from '#core/records/expense.ts';
import { type CategoryChoice, type CountedCategory, getExpenseCategories } from '#core/services/expenses.ts';
import { addMissing } from '#core/store/lists.ts';
import { useSameList } from '#ui/hooks/useSameList.ts';
import { useSameRecord } from '#ui/hooks/useSameRecord.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { newCategory } from '../changes/categoryChoice.ts';

/** What a category can be chosen from. */
export interface CategoryOptions {
  readonly mine: readonly { readonly value: CategoryChoice; readonly label: string }[];
  /** What QuickBooks calls expenses, and no category of the company's own is called. */
  readonly fromQb: readonly { readonly value: CategoryChoice; readonly label: string }[];
}

export interface ExpenseCategories {
  /** By name. */
  readonly own: readonly ExpenseCategory[];
  readonly options: CategoryOptions;
  /** Takes in one that was made with an expense. */
  readonly remember: (category: Partial<ExpenseCategory> | undefined) => void;
  readonly reload: () => Promise<void>;
}

const NONE: readonly ExpenseCategory[] = [];

/** The functions stay the same, and so do the lists while nothing changes. */
export function useExpenseCategories(qbCategories: readonly CountedCategory[]): ExpenseCategories {
  const { data, reload } = useRequest('expense categories', getExpenseCategories);
  /** Here, since they were loaded, or while that has failed. */
  const [made, setMade] = useState(NONE);
  const loaded = data?.categories ?? NONE;
  const own = useMemo(() => addMissing(loaded, made).toSorted((a, b) => a.name.localeCompare(b.name)), [loaded, made]);
  const remember = useSteadyCallback(({ id, name = '' }: Partial<ExpenseCategory> = {}) => {
    // All rows offer them: a known one must not draw them again.
    if (id !== undefined && !own.some((known) => known.id === id))
      setMade((before) => addMissing(before, [{ id, name }]));
  });
  const namesInQb = useSameList(qbCategories.map((category) => category.quickbooks_category));
  const options = useMemo(() => optionsOf(own, namesInQb), [own, namesInQb]);
  return useSameRecord({ own, options, remember, reload });
}

function optionsOf(own: readonly ExpenseCategory[], namesInQb: readonly string[]): CategoryOptions {
  const names = new Set(own.map(({ name }) => name.toLowerCase()));
  return {
    mine: own.map(({ id, name }) => ({ value: `${id}`, label: name })),
    fromQb: namesInQb
      .filter((name) => name && !names.has(name.toLowerCase()))
      .map((name) => ({ value: newCategory(name), label: name })),
  };
}
