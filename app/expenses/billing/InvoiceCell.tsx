import { Check } from 'lucide-react';
import { useRef, useState } from 'react';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import type { Expense } from '#core/records/expense.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { nameOfExpense } from '../nameOfExpense.ts';
import { AddToInvoicePicker } from './AddToInvoicePicker.tsx';
import { billableWhole } from './billableWhole.ts';

interface InvoiceCellProps {
  readonly expense: Expense;
  readonly onShowBilled: (expense: Expense) => void;
  /** Called with the expense as the server has it by now. */
  readonly onBilled: (expense: Expense) => void;
}

/** How much of an expense clients were billed, and the way to bill what is left. */
export function InvoiceCell({ expense, onShowBilled, onBilled }: InvoiceCellProps) {
  const moneyText = useMoneyText();
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const { amortized_amount: billed, remaining_amount: left, fully_amortized: isDone } = expense;
  const isBegun = !isDone && (billed ?? 0) > 0;
  const step = isDone ? 'fully billed' : isBegun ? `Bill more (${moneyText(left, 'profit')} left)` : 'Add to invoice…';
  const whole = billableWhole(expense);
  const share = `${moneyText(billed, 'clientRate')} / ${moneyText(whole.amount, whole.kind)}`;
  const subject = nameOfExpense(expense);
  return (
    <span className="inline-flex flex-col items-start max-md:items-end pointer-coarse:gap-3">
      {isBegun && (
        <HoverTooltip text="See where this expense has been billed so far">
          <button
            type="button"
            aria-label={rowLabel(share, subject)}
            className="tlm-num tlm-target text-11 font-medium whitespace-nowrap text-warning-ink hover:underline"
            onClick={() => onShowBilled(expense)}
          >
            {share}
          </button>
        </HoverTooltip>
      )}
      {/* The same button before and after, so that it keeps the focus. */}
      <HoverTooltip text={isDone && 'See where this expense was billed'}>
        <button
          ref={button}
          type="button"
          aria-label={rowLabel(step, subject)}
          className={
            isDone
              ? 'tlm-badge badge-success tlm-target'
              : 'tlm-target text-11 whitespace-nowrap text-primary-ink hover:underline'
          }
          {...(!isDone && { 'aria-haspopup': 'dialog', 'aria-expanded': isOpen })}
          onClick={() => (isDone ? onShowBilled(expense) : setIsOpen(!isOpen))}
        >
          {isDone && <Check className="tlm-i tlm-i-12" />}
          {step}
        </button>
      </HoverTooltip>
      <Dropdown
        isOpen={isOpen}
        label="Add to invoice"
        trigger={button}
        placement="bottom-end"
        className="tlm-menu max-h-[min(400px,100dvh-16px)] w-80 overflow-auto p-2"
        onClose={() => setIsOpen(false)}
      >
        <AddToInvoicePicker expense={expense} onBilled={onBilled} close={() => setIsOpen(false)} />
      </Dropdown>
    </span>
  );
}
