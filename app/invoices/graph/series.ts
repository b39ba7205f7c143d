import type { MoneyKind } from '#core/records/amount.ts';

interface Series {
  readonly name: string;
  readonly color: string;
  /** Decides from whom an owner hides it while others look at the screen. */
  readonly kind: MoneyKind;
}

/** What the graph tells of each month, as its tooltip lists it. */
export const SERIES = {
  labor: { name: 'Labor cost', color: '#f35f6c', kind: 'workerRate' },
  paid: { name: 'Paid billable', color: '#50cd89', kind: 'clientRate' },
  total: { name: 'Total billable', color: '#7f7fbf', kind: 'clientRate' },
  potential: { name: 'Potential profit', color: '#ea4025', kind: 'profit' },
  current: { name: 'Current profit', color: '#1432f5', kind: 'profit' },
  waiting: { name: 'Non-Invoiced amount', color: '#f2e10a', kind: 'clientRate' },
} as const satisfies Readonly<Record<string, Series>>;

export type SeriesKey = keyof typeof SERIES;

export const SERIES_KEYS = Object.keys(SERIES) as readonly SeriesKey[];
/** The profits follow from the others. */
export const DRAWN = ['labor', 'paid', 'total', 'waiting'] as const satisfies readonly SeriesKey[];
/** What the table has columns for. */
export const LISTED = ['labor', 'paid', 'total', 'potential', 'current'] as const satisfies readonly SeriesKey[];
