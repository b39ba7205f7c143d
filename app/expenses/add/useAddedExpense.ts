import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { Expense } from '#core/records/expense.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastWithStep } from '#ui/toasts/toasts.ts';
import { USUAL_FILTERS } from '../list/expenseFilters.ts';
import type { ExpenseList } from '../list/useExpenseList.ts';

/** Gives what lists a new expense. One that the list doesn't show is told, or people would add it again. */
export function useAddedExpense({ rows, isLoading, change, reload }: ExpenseList) {
  const signalUntilLeft = useSignalUntilLeft();
  /** It is in the list by now, if it belongs there. */
  const [added, setAdded] = useState<Expense>();
  const lookedFor = useRef<Expense>(undefined);
  const look = useEffectEvent(() => {
    if (!added || isLoading || lookedFor.current === added) return;
    lookedFor.current = added;
    if (rows?.some(({ id }) => id === added.id)) return;
    const day = added.report_at.slice(0, 10);
    const show = () => change({ ...USUAL_FILTERS, from: day, to: day });
    toastWithStep("The new expense isn't among those you see.", 'Show it', show, { signal: signalUntilLeft() });
  });
  useEffect(() => look(), [added, isLoading]);
  return useSteadyCallback(async (expense: Expense | undefined) => {
    await reload();
    setAdded(expense);
  });
}
