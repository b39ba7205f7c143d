/*
 * Draws two number fields for the lower and upper bound of the list's amounts. No state is kept
 * between them and the filters: what is typed goes out through `onChange` as raw text and comes
 * back in `filters`, so a half-typed text isn't lost. `plainAmount` merely judges the text for the
 * marking and the message.
 */
import { NumberInput } from '#components/presentation/NumberInput.tsx';
import { NO_AMOUNT, plainAmount } from '#core/lib/money.ts';
import type { ExpenseFilters } from './expenseFilters.ts';

interface AmountLimitsProps {
  readonly filters: Pick<ExpenseFilters, 'minAmount' | 'maxAmount'>;
  readonly onChange: (changes: Partial<ExpenseFilters>) => void;
}

/** Lists expenses from one amount to another. What is none limits nothing, and is told once the field is left. */
export function AmountLimits({ filters, onChange }: AmountLimitsProps) {
  const field = (name: 'minAmount' | 'maxAmount', label: string, placeholder: string) => {
    const typed = filters[name];
    const isAmount = plainAmount(typed) !== undefined;
    return (
      <NumberInput
        size="sm"
        aria-label={label}
        aria-invalid={!isAmount}
        placeholder={placeholder}
        className={`w-18! ${typed && isAmount ? 'is-filtering' : ''}`}
        value={typed}
        onChange={(text) => onChange({ [name]: text })}
      />
    );
  };
  // One message serves both fields, so a single text that is no amount brings it up, whichever
  // field holds it.
  const areAmounts = [filters.minAmount, filters.maxAmount].every((typed) => plainAmount(typed) !== undefined);
  return (
    <span className="group flex items-center gap-2 text-12 text-ink-2">
      $ {field('minAmount', 'Smallest amount', 'min')}
      to {field('maxAmount', 'Largest amount', 'max')}
      {!areAmounts && (
        <small role="status" className="text-danger-ink group-focus-within:hidden">
          {NO_AMOUNT}
        </small>
      )}
    </span>
  );
}
