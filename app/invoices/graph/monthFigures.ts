/*
 * Turns amounts the server lists by month into figures per month and their totals. Exact figures
 * are worked out first, then summed, and rounded last, so the totals don't gather the rounding of
 * single months.
 */
import { roundToCents } from '#core/lib/money.ts';
import { monthsBetween } from '#core/lib/monthsBetween.ts';
import { readDay } from '#core/lib/time.ts';
import type { InvoiceGraph } from '#core/records/invoiceReport.ts';
import { SERIES_KEYS, type SeriesKey } from './series.ts';

/** Dollars, to the cent. */
export type Figures = Readonly<Record<SeriesKey, number>>;

export interface MonthFigures {
  /** "2026-05" */
  readonly id: string;
  /** "May 2026" */
  readonly name: string;
  readonly figures: Figures;
}

interface Months {
  /** Those of the period, the earliest first. */
  readonly months: readonly MonthFigures[];
  readonly totals: Figures;
}

/** What a period's months come to. What the server doesn't name is 0. */
export function monthFigures(graph: InvoiceGraph, start: string, end: string): Months {
  // The period decides which months there are: one the server names outside it is left out.
  const exact = monthsBetween(start, end).map((id) => {
    const labor = graph.labor_cost[id] ?? 0;
    const paid = graph.paid_billable[id] ?? 0;
    const total = graph.total_billable[id] ?? 0;
    // Rounded before the sum, unlike the others: two months of 0.004 total 0, not 0.01.
    const waiting = roundToCents(graph.non_invoiced_amounts[id] ?? 0);
    return { id, figures: { labor, paid, total, potential: total - labor, current: paid - labor, waiting } };
  });
  // Starts from 0, which is also the total of a period without months.
  const sum = (key: SeriesKey) => exact.reduce((all, { figures }) => all + figures[key], 0);
  return {
    months: exact.map(({ id, figures }) => ({
      id,
      name: readDay(`${id}-01`)!.format('MMM YYYY'),
      figures: rounded((key) => figures[key]),
    })),
    totals: rounded(sum),
  };
}

/**
 * Goes through every series key, which is what makes the cast to Figures hold.
 */
const rounded = (amount: (key: SeriesKey) => number) =>
  Object.fromEntries(SERIES_KEYS.map((key) => [key, roundToCents(amount(key))])) as Figures;
