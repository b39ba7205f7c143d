import type { Client } from '#core/records/client.ts';
import type { ClientInvoices } from '#core/records/invoiceReport.ts';
import type { WideLine } from '#ui/lists/DataTable.tsx';
import { groupByPayer } from './groupByPayer.ts';
import { type BilledClient, type ClientOrder, sortClients } from './sortClients.ts';
import { type ChosenYear, type YearFigures, yearFigures } from './yearFigures.ts';

/** A client's row in the summary. */
export interface SummaryRow {
  readonly id: Client['id'];
  readonly name: string;
  /** Whether another client pays, which stands above it. */
  readonly isPaidFor: boolean;
  readonly figures: YearFigures;
}

/** Clients without invoices in the chosen year have no row, but each group has its head. */
export function summaryLines(
  summary: readonly ClientInvoices[],
  year: ChosenYear,
  order: ClientOrder | undefined,
): readonly (SummaryRow | WideLine)[] {
  const clients = summary.map((one) => ({ client: one.client, figures: yearFigures(one, year) }));
  const { groups, others } = groupByPayer(sortClients(clients, order));
  const rows = (its: readonly BilledClient[], isPaidFor = false): SummaryRow[] =>
    its
      .filter(({ figures }) => figures.invoices.length > 0)
      .map(({ client: { id, name }, figures }) => ({ id, name, isPaidFor, figures }));
  return [
    ...groups.flatMap(({ id, name, payer, paidFor }) => [
      { id: `payer ${id}`, wide: name, className: PAYER },
      ...rows(payer ? [payer] : []),
      ...rows(paidFor, true),
    ]),
    ...rows(others),
  ];
}

const PAYER = 'pt-3 text-11 font-semibold tracking-wide text-ink-3 uppercase';
