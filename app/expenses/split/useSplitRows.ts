/*
 * Builds the steps that edit a list of parts which the caller owns. Each step hands a new array to
 * onChange and leaves the old one as it was. Removing and sharing out may also offer an undo,
 * which works on the list through insert or replaceCosts.
 */
import { isEqualObject } from '#core/lib/equality.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastUndoable } from '#ui/toasts/toasts.ts';
import { equalCosts } from './equalCosts.ts';
import { BLANK_ROW, type SplitRow } from './splitRow.ts';

type Rows = readonly SplitRow[];
type Costs = readonly string[];

/** The steps that change the parts of an expense. What they take away of the typed ones can be had back. */
export function useSplitRows(rows: Rows, whole: number, onChange: (rows: Rows) => void) {
  const signalUntilLeft = useSignalUntilLeft();
  const offerUndo = (message: string, undo: () => void) => toastUndoable(message, undo, { signal: signalUntilLeft() });
  // If the list has become shorter than the index, toSpliced puts the row at the end.
  const insert = useSteadyCallback((at: number, row: SplitRow) => onChange(rows.toSpliced(at, 0, row)));
  /** What was typed since then stays. */
  const replaceCosts = useSteadyCallback((from: Costs, to: Costs) =>
    onChange(rows.map((row, at) => (row.expense === from[at] ? { ...row, expense: to[at]! } : row))),
  );

  return {
    set: (at: number, changes: Partial<SplitRow>) => onChange(rows.with(at, { ...rows[at]!, ...changes })),
    add: () => onChange([...rows, BLANK_ROW]),
    remove(at: number) {
      // Read before the removal, as the undo needs it. A blank row has nothing to bring back, so
      // none is offered.
      const row = rows[at]!;
      onChange(rows.toSpliced(at, 1));
      if (!isEqualObject(row, BLANK_ROW)) offerUndo(`Removed part ${at + 1}.`, () => insert(at, row));
    },
    share() {
      const former = rows.map(({ expense }) => expense);
      const costs = equalCosts(whole, rows.length);
      replaceCosts(former, costs);
      // Compared as text: '50' replaced by '50.00' counts as a loss, while filling an empty cost
      // doesn't.
      const isLoss = former.some((cost, at) => cost !== '' && cost !== costs[at]);
      if (isLoss) offerUndo('Replaced the costs that you typed.', () => replaceCosts(costs, former));
    },
  };
}
