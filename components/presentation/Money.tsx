import { formatMoney, type MoneyFormat } from '#core/lib/formatMoney.ts';
import type { Amount, MoneyKind } from '#core/records/amount.ts';
import { Confidential } from './Confidential.tsx';
import { usePresentationMode } from './usePresentationMode.ts';

interface MoneyProps {
  /** Dollars; "—" stands for an unknown amount. */
  readonly amount: Amount | null | undefined;
  /** Decides from whom an owner hides it while others look at the screen. */
  readonly kind: MoneyKind;
  readonly format?: MoneyFormat;
  /** The hourly rate that it comes from, in brackets: "$99.75 ($75.00)". */
  readonly rate?: Amount | null;
  readonly className?: string;
  /** Of the rate, where it looks different. */
  readonly rateClassName?: string;
}

/** An amount of money. Right in the cell of a `tlm-table` it stands at the right. */
export function Money({ amount, kind, format, rate, className = '', rateClassName }: MoneyProps) {
  const { hides } = usePresentationMode();
  return (
    <span className={`tlm-num tlm-money ${className}`}>
      <Confidential isHidden={hides(kind)}>
        {formatMoney(amount, format)}
        {rate !== undefined && <span className={rateClassName}>{` (${formatMoney(rate, format)})`}</span>}
      </Confidential>
    </span>
  );
}
