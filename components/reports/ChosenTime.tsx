import { timeToDecimal, timeToString } from '#core/lib/durations.ts';
import { listed } from '#core/lib/listed.ts';
import type { MoneyKind } from '#core/records/amount.ts';
import { Money } from '../presentation/Money.tsx';

interface ChosenTimeProps {
  readonly count: number;
  /** Those of them that add nothing to the sums: "3 invoiced timers". */
  readonly leftOut?: readonly string[];
  readonly seconds: number;
  /** Dollars. */
  readonly amount: number;
  readonly kind: MoneyKind;
  /** Where another sum is the page's one large figure. On phones this one stands alone. */
  readonly isSecond?: boolean;
}

/** What the selected rows of a report come to. */
export function ChosenTime({ count, leftOut = [], seconds, amount, kind, isSecond = false }: ChosenTimeProps) {
  return (
    <p className="flex items-baseline gap-x-2.5 max-md:flex-wrap whitespace-nowrap max-md:order-first max-md:w-full md:ml-3">
      <span>
        <strong className="font-semibold">{count}</strong> selected
      </span>
      <span className="tlm-num text-13 text-ink-3">
        {timeToString(seconds)} ({timeToDecimal(seconds)})
      </span>
      <Money
        amount={amount}
        kind={kind}
        className={`font-semibold max-md:ml-auto max-md:text-20 ${isSecond ? 'md:text-14' : 'md:text-20'}`}
      />
      {leftOut.length > 0 && <span className="text-ink-3 max-md:w-full">without {listed(leftOut)}</span>}
    </p>
  );
}
