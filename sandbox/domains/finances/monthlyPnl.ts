/*
 * Gathers a month's invoices, voided invoices and expenses and narrows each to one client if an id
 * was sent, before anything is summed. Profit is revenue minus real cost; the voided total,
 * unbilled timers and owner draw are reported beside it and don't enter that formula.
 */
import { clientOfExpense } from '#core/lib/clientOfExpense.ts';
import { addAmounts, roundToCents } from '#core/lib/money.ts';
import type { MonthlyPnl } from '#core/records/finances.ts';
import { type Call, found } from '../../call.ts';
import { line } from '../../sentFields.ts';
import { expensesIn } from '../money/expensesIn.ts';
import { invoicesIn, sumInvoices } from '../money/sums/clientMoney.ts';
import { readMonth } from '../money/sums/reportMonth.ts';
import { isCost, sumCosts } from '../money/sums/sumCosts.ts';
import { workByMonth } from '../money/sums/workByMonth.ts';

/**
 * Profit and loss of a month. A client's are the invoices for its work, whoever pays them, and what was spent on its
 * projects or on itself: no overhead is shared out.
 */
export function monthlyPnl(call: Call): MonthlyPnl {
  const { records, me, sent } = call;
  const month = readMonth(call);
  const clientId = line(sent.client_id);
  if (clientId) {
    // The company is checked along with the id, so another company's client is not found either.
    const client = records.clients.find(({ id, company_id }) => id === clientId && company_id === me.company_id);
    found(client, 'Client');
  }
  // Without an id each row passes, even one with no client; with an id such rows drop out.
  const isIts = (client: string | null) => !clientId || client === clientId;

  const billed = invoicesIn(month, call).filter((row) => isIts(row.client_id));
  const voided = invoicesIn(month, call, ['voided']).filter((row) => isIts(row.client_id));
  const spent = expensesIn(month, call).filter((row) => isIts(clientOfExpense(row, records.projects)));
  const costs = spent.filter(isCost).sort((a, b) => b.report_at.localeCompare(a.report_at) || b.id - a.id);
  // Refunds are costs below zero. They stay among the costs, which they already lower, so their
  // total is for display: an expense of -20.05 adds 20.05 here and must not be taken off again.
  const refunds = costs.filter(({ expense }) => expense < 0);
  // What remains in byKind adds up to real_cost.
  const { real_cost, owner_draw, transfer: _transfer, ...byKind } = sumCosts(spent);
  const revenue = sumInvoices(billed);
  return {
    period: { month: month.month, start: month.start, end: month.end },
    revenue,
    invoice_count: billed.length,
    voided: { count: voided.length, total: sumInvoices(voided) },
    uninvoiced_timers: workByMonth(month.month, call, { clientId }).get(month.month) ?? { count: 0, total: 0 },
    refunds: { count: refunds.length, total: addAmounts(refunds.map(({ expense }) => -expense)) },
    costs: { ...byKind, total: real_cost },
    owner_draw,
    net_profit: roundToCents(revenue - real_cost),
    detail_rows: costs.map(({ id, report_at, vendor, notes, bank_description, kind, expense }) => ({
      id,
      date: report_at.slice(0, 10),
      vendor,
      notes: notes ?? bank_description,
      kind,
      amount: expense,
    })),
  };
}
