/*
 * Labels an expense as imported, split or entered by hand, going by its ids.
 */
import type { Expense } from '#core/records/expense.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

/** Where an expense has come from. */
export function SourceBadge({ expense }: { readonly expense: Expense }) {
  // Checked first, so a QuickBooks id decides even where there is a parent too.
  if (expense.quickbooks_expense_id) return <span className="tlm-badge badge-success">QB</span>;
  if (!expense.parent_expense_id) return <span className="tlm-badge">Manual</span>;
  return (
    <HoverTooltip text="Split from a QB-imported expense">
      <span className="tlm-badge text-success-ink">QB (split)</span>
    </HoverTooltip>
  );
}
