/*
 * Puts a menu for the comparison and a field for the amount into one box. It keeps no state: the
 * comparison is read from filters and set through change, while the text is read from amount and
 * set through setText, with Enter calling searchNow. Text that is no amount marks the field as
 * invalid at once, but the message waits until the focus is elsewhere.
 */
import { ChevronDown, X } from 'lucide-react';
import { NumberInput } from '#components/presentation/NumberInput.tsx';
import { NO_AMOUNT, plainAmount } from '#core/lib/money.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { MenuButton } from '#ui/overlay/MenuButton.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { COMPARISONS } from './describeChoice.ts';
import type { InvoiceList } from './useInvoiceList.ts';

/** Lists invoices of at least or at most an amount. What is none finds all, and is told once the field is left. */
export function AmountFilter({ filters, change, amount }: Pick<InvoiceList, 'filters' | 'change' | 'amount'>) {
  const { compare } = filters;
  // Compared with undefined, so that an amount of 0 counts as one. The look of an active filter
  // needs text as well, and an empty field goes without it.
  const isAmount = plainAmount(amount.text) !== undefined;
  // As the group is the whole box, the message also stays hidden while the focus is on the compare
  // button or the clear button.
  return (
    <span className="group flex flex-wrap items-center gap-2 max-md:grow">
      <span
        className={`tlm-form-input input-sm flex! w-auto! items-center p-0! max-md:grow ${amount.text && isAmount ? 'is-filtering' : ''}`}
      >
        <MenuButton
          text={COMPARISONS[compare]}
          Icon={ChevronDown}
          label="Compare amount"
          placement="bottom-start"
          className="tlm-target flex h-8 items-center gap-1 border-r border-line pr-2 pl-3"
          entries={[
            {
              label: '≥  Greater than or equal',
              isCurrent: compare === 'greater',
              // Hands over the comparison alone; the typed text is left as it is.
              onPick: () => change({ compare: 'greater' }),
            },
            {
              label: '≤  Less than or equal',
              isCurrent: compare === 'less',
              onPick: () => change({ compare: 'less' }),
            },
          ]}
        />
        <span className="pl-2 text-ink-3">$</span>
        <NumberInput
          size="sm"
          aria-label="Amount"
          aria-invalid={!isAmount}
          placeholder="0.00"
          className="w-21! max-md:grow bg-transparent! px-1.5! shadow-none! outline-none!"
          value={amount.text}
          onChange={amount.setText}
          onKeyDown={({ key }) => key === 'Enter' && amount.searchNow()}
        />
        {amount.text && (
          <IconButton ref={passFocusOn} Icon={X} label="Clear amount" onClick={() => amount.setText('')} />
        )}
      </span>
      {!isAmount && <small className="text-danger-ink group-focus-within:hidden">{NO_AMOUNT}</small>}
    </span>
  );
}
