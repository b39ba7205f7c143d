import type { ContractType } from '#core/records/contract.ts';
import type { ContractHistory, PeriodUsage } from '#core/services/contracts.ts';

const WEEKS_IN_MONTH = 4.33;

interface Bar {
  readonly period: PeriodUsage;
  readonly value: number;
  /** Of it, the owner's own time. */
  readonly own: number;
  /** Of the strip's height, in percent. */
  readonly height: number;
  /** Of the bar's height, in percent. */
  readonly ownHeight: number;
  readonly isOver: boolean;
}

interface HistoryChart {
  readonly isMoney: boolean;
  readonly isWeekly: boolean;
  readonly bars: readonly Bar[];
  readonly target: ContractHistory['target'];
  /** Of the strip's height, in percent; none without a target. */
  readonly line: number | undefined;
}

/** Lays out what a contract has used in its last periods, in dollars or hours. */
export function historyChart(history: ContractHistory, type: ContractType): HistoryChart {
  const { target, bucket_period, bars: sent = [], months = [] } = history;
  const periods = sent.length > 0 ? sent : months; // a missing list is read as an empty one
  const isWeekly = bucket_period === 'weekly';
  const isMoney = target?.type === 'amount' || type === 'at_cost';
  const limit = target ? Number(target.value) * factor(target.period, isWeekly) : undefined;
  const valueOf = (one: PeriodUsage) => (isMoney ? one.billable_amount : one.hours) ?? 0;
  const scale = Math.max(limit ?? 0, ...periods.map(valueOf), 1);
  const bars = periods.map((period) => {
    const value = valueOf(period);
    const own = (isMoney ? period.owner_amount : period.owner_hours) ?? 0;
    return {
      period,
      value,
      own,
      height: Math.max((value / scale) * 100, 2),
      ownHeight: value > 0 ? Math.min((own / value) * 100, 100) : 0,
      isOver: limit !== undefined && value > limit,
    };
  });
  return { isMoney, isWeekly, bars, target, line: limit === undefined ? undefined : (limit / scale) * 100 };
}

/** What a target makes of one bar's period. */
function factor(period: string, isWeekly: boolean): number {
  if (period === 'weekly' && !isWeekly) return WEEKS_IN_MONTH;
  return period === 'monthly' && isWeekly ? 1 / WEEKS_IN_MONTH : 1;
}
