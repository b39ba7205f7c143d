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
}

/** An amount of money. Right in the cell of a `tlm-table` it stands at the right. */
export function Money({ amount, kind, format, rate, className = '' }: MoneyProps) {
  const { hides } = usePresentationMode();
  return (
    <span className={`tlm-num tlm-money ${className}`}>
      <Confidential isHidden={hides(kind)}>
        {formatMoney(amount, format)}
        {rate !== undefined && ` (${formatMoney(rate, format)})`}
      </Confidential>
    </span>
  );
}
