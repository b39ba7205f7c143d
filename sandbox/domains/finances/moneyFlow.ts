import { roundToCents } from '#core/lib/money.ts';
import type { MoneyFlow } from '#core/records/finances.ts';
import type { Call } from '../../call.ts';
import { expensesIn } from '../money/expensesIn.ts';
import { collectedIn, invoicesIn, sumInvoices } from '../money/sums/clientMoney.ts';
import { openInvoices, sumOpen } from '../money/sums/openInvoices.ts';
import { readMonth } from '../money/sums/reportMonth.ts';
import { sumCosts } from '../money/sums/sumCosts.ts';
import { workByMonth } from '../money/sums/workByMonth.ts';
import { laborCost, owedToWorkers } from '../money/sums/workerPay.ts';

/** What a month's work is worth, how far its money has got, and what is owed. */
export function moneyFlow(call: Call): MoneyFlow {
  const period = readMonth(call);
  const { month, start, end, hasDay } = period;
  const worth = (withBilled: boolean) => workByMonth(month, call, { withBilled }).get(month)?.total ?? 0;
  const earned = worth(true);
  const invoiced = invoicesIn(period, call);
  const open = openInvoices(call);
  const worker_cost = laborCost(period, call);
  const { real_cost, owner_draw } = sumCosts(expensesIn(period, call));
  return {
    period: { month, start, end },
    earned,
    invoiced: sumInvoices(invoiced),
    invoiced_count: invoiced.length,
    collected: collectedIn(period, call),
    outstanding: sumOpen(open),
    outstanding_count: open.length,
    worker_cost,
    worker_unpaid_period: owedToWorkers(call, period),
    worker_unpaid_all_time: owedToWorkers(call),
    expenses: real_cost,
    owner_draw,
    // Invoices of a month also bill earlier work, so neither is the difference of the sums beside it.
    deltas: {
      not_yet_invoiced: worth(false),
      invoiced_not_collected: sumOpen(open.filter(({ row }) => hasDay(row.date))),
      gross_margin: roundToCents(earned - worker_cost),
    },
  };
}
