/*
 * Defines the columns of the table: the name of the month, then one for each listed series, marked
 * with the dot of its colour. Months and the sum share one row shape and are told apart by id.
 */
import { Money } from '#components/presentation/Money.tsx';
import type { Column } from '#ui/lists/column.ts';
import type { Figures } from './monthFigures.ts';
import { LISTED, SERIES, type SeriesKey } from './series.ts';
import { SeriesDot } from './SeriesDot.tsx';

/** A month, or the sum of all. */
export interface MonthRow {
  readonly id: string;
  readonly name: string;
  readonly figures: Figures;
}

/**
 * Can't be taken for a month, whose id looks like "2026-05".
 */
export const TOTAL = 'total';

export const MONTH_COLUMNS: readonly Column<MonthRow>[] = [
  { head: 'Date', width: 110, grows: true, onPhone: 'whole', cell: ({ name }) => name },
  ...LISTED.map((key): Column<MonthRow> => {
    return {
      head: SERIES[key].name,
      mark: <SeriesDot of={key} />,
      width: 150,
      grows: true,
      kind: 'number',
      onPhone: 'third',
      cell: (row) => <Amount row={row} of={key} />,
    };
  }),
];

/** A month without any leaves its place free. */
function Amount({ row: { id, figures }, of }: { readonly row: MonthRow; readonly of: SeriesKey }) {
  const amount = figures[of];
  const { kind } = SERIES[of];
  // The sum says 0 outright, so it isn't mistaken for a missing one.
  if (amount === 0) return id === TOTAL ? '0' : null;
  // A loss is marked in the profit columns alone.
  return <Money amount={amount} kind={kind} className={kind === 'profit' && amount < 0 ? 'text-danger-ink' : ''} />;
}
