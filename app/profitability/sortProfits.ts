import type { Profit } from '#core/records/moneyReports.ts';

export type ProfitSort = 'profit' | 'owner_hour_efficiency';

/** The best first. Projects that no owner worked on come last by the owner's hours. Equal ones keep their order. */
export function sortProfits<Row extends Profit>(rows: readonly Row[], by: ProfitSort): readonly Row[] {
  const perHour = (row: Row) => row.profit_per_owner_hour ?? -Infinity;
  return rows.toSorted((a, b) => {
    const [one, other] = by === 'profit' ? [0, 0] : [perHour(a), perHour(b)];
    return one === other ? (b.profit ?? 0) - (a.profit ?? 0) : other - one;
  });
}
