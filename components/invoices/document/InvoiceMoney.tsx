import { Money } from '#components/presentation/Money.tsx';
import { formatMoney, type MoneyFormat } from '#core/lib/formatMoney.ts';
import type { Amount } from '#core/records/amount.ts';
import { useSteadyInvoice } from './invoiceContext.ts';

interface InvoiceMoneyProps {
  readonly amount: Amount | null | undefined;
  readonly format?: MoneyFormat;
  readonly className?: string;
}

/**
 * An amount on an invoice. An owner may hide it from those who look at the screen: then it is drawn twice, masked as
 * `no-print` and whole as `print-only`, so that paper and PDF have it. Its client always sees it.
 */
export function InvoiceMoney({ className = '', ...money }: InvoiceMoneyProps) {
  const { isShared } = useSteadyInvoice();
  if (!isShared) return <Money kind="clientRate" className={className} {...money} />;
  return <span className={`tlm-num ${className}`}>{formatMoney(money.amount, money.format)}</span>;
}
