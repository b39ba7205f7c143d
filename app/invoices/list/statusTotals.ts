import { addAmounts } from '#core/lib/money.ts';
import { ALL_INVOICE_STATUSES } from '#core/lib/payments.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';
import type { YearTotal } from '#core/records/invoiceReport.ts';

/** How many invoices of a status there are, and what they come to. */
type StatusTotals = {
  readonly [Key in InvoiceStatus as `${Key}_count` | `${Key}_amount`]: number;
};

/** By year, and for "all". */
export type TotalsByYear = Readonly<Record<string, StatusTotals>>;

type YearAnswer = { readonly [Key in InvoiceStatus as `${Key}_invoice_count`]: readonly YearTotal[] } & {
  readonly invoice_years: readonly { readonly year: number }[];
};

function sum(answer: YearAnswer, years: readonly number[]): StatusTotals {
  const entries = ALL_INVOICE_STATUSES.flatMap((status) => {
    const own = answer[`${status}_invoice_count`].filter(({ year }) => years.includes(Number(year)));
    return [
      [`${status}_count`, own.reduce((count, each) => count + Number(each.count ?? 0), 0)],
      [`${status}_amount`, addAmounts(own.map(({ total_amount }) => total_amount))],
    ] as const;
  });
  return Object.fromEntries(entries) as StatusTotals;
}

/** What the cards and year tabs say, from the counts that come with each list. */
export function totalsByYear(answer: YearAnswer): TotalsByYear {
  const years = answer.invoice_years.map(({ year }) => Number(year));
  return Object.fromEntries([['all', sum(answer, years)], ...years.map((year) => [year, sum(answer, [year])])]);
}
