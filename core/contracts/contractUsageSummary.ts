/*
 * Boils a contract's many optional figures down to one bar: how full it is, its colour and the
 * texts beside it. Live usage is laid over the contract first, then the first measure that has its
 * figures wins: a cap or budget, then a fixed price, then the period before. A measure with
 * nothing to show returns undefined, and the name is added at the end. Texts about money carry a
 * kind, by which `visibleUsage` can drop them, so a text without a kind must not give money away.
 */
import { formatMoney } from '../lib/formatMoney.ts';
import { type Dayjs, now } from '../lib/time.ts';
import type { MoneyKind } from '../records/amount.ts';
import type { ContractUsage } from '../records/contract.ts';
import { contractUsageTone, type UsageTone } from './contractUsageTone.ts';
import { priceProgress, profitText } from './priceProgress.ts';
import { withUsage } from './withUsage.ts';

/** The server writes some of its numbers as text. */
type Figure = number | string | null | undefined;

/**
 * Any figure may be missing, which is not the same as 0: a missing one can rule a measure out.
 */
export interface UsedContract {
  readonly name?: string | null;
  readonly type?: string | null;
  readonly period?: string | null;
  readonly amount?: Figure;
  readonly rate?: Figure;
  readonly target_margin_pct?: Figure;
  readonly budgeted_hours?: Figure;
  readonly budgeted_amount?: Figure;
  readonly weekly_hours_limit?: Figure;
  readonly hours_used?: Figure;
  readonly amount_used?: Figure;
  readonly hours_this_week?: Figure;
  readonly hours_last_week?: Figure;
  readonly hours_this_month?: Figure;
  readonly hours_last_month?: Figure;
  readonly hours_total?: Figure;
}

export interface UsagePart {
  readonly text: string;
  /** Of money alone, which not everybody may see. */
  readonly kind?: MoneyKind;
}

/** `visibleUsage` makes a text of it. */
export interface UsageSummary {
  /**
   * At most 100, so a full bar alone doesn't tell whether a limit has been passed.
   */
  readonly pct: number;
  /** None when the contract has no limit to measure by. */
  readonly tone?: UsageTone;
  /** Over its limit. */
  readonly over: boolean;
  /** Class of the bar's filled part. */
  readonly color: string;
  /** Of the contract. */
  readonly name: string;
  readonly parts: readonly UsagePart[];
}

type Usage = Omit<UsageSummary, 'name'>;

/**
 * A contract's usage as a bar with figures: of its cap or budget, else its profit, else this period against the last.
 * `day` is the one on which it was counted.
 */
export function contractUsageSummary(
  contract: UsedContract | null | undefined,
  usage?: ContractUsage | null,
  day: Dayjs = now(),
): UsageSummary | undefined {
  if (!contract) return undefined;
  const current = withUsage(contract, usage);
  // A fixed price with nothing to show ends in undefined; it doesn't fall through to the
  // comparison with the last period.
  const summary = ofLimit(current, day) ?? (hasFixedPrice(current) ? ofPrice(current) : ofLastPeriod(current, day));
  return summary && { ...summary, name: contract.name || 'Contract' };
}

function ofLimit(contract: UsedContract, day: Dayjs): Usage | undefined {
  const { type, period, weekly_hours_limit, budgeted_amount, budgeted_hours, amount_used, hours_this_week } = contract;
  const isFixedScope = type === 'fixed_price' || type === 'milestone' || (type === 'at_cost' && period === 'fixed');

  // The weekly cap goes first, whatever the type or period. `Number(undefined)` is NaN, which is
  // not above 0, so a missing cap needs no check of its own.
  if (Number(weekly_hours_limit) > 0 && isPresent(hours_this_week)) {
    return measure(hours_this_week, weekly_hours_limit, (used, cap) => `${hoursOf(used, cap)} · ${weekOf(day)}`);
  }
  if (isFixedScope && type === 'at_cost' && Number(budgeted_amount) > 0 && isPresent(amount_used)) {
    const write = (used: number, budget: number) => `$${used.toFixed(0)} of $${budget.toFixed(0)}`;
    return measure(amount_used, budgeted_amount, write, 'clientRate');
  }
  // The hours must cover the same span as the budget: the whole scope, the week or else the month.
  // Only the last two are named in the text.
  const [hours, span] = isFixedScope
    ? [contract.hours_used, '']
    : period === 'weekly'
      ? [hours_this_week, ` · ${weekOf(day)}`]
      : [contract.hours_this_month, ` · ${monthOf(day)}`];
  // 0 hours count and give an empty bar; missing hours leave the contract to the next measure.
  if (Number(budgeted_hours) > 0 && isPresent(hours)) {
    return measure(hours, budgeted_hours, (used, budget) => hoursOf(used, budget) + span);
  }
  return undefined;
}

function measure(used: Figure, limit: Figure, write: (used: number, limit: number) => string, kind?: MoneyKind): Usage {
  // `tone`, `pct` and `over` pass through as they are, and only the class changes its name.
  // Without a `kind`, as for hours, the text is shown to every audience.
  const { fillClass, ...meter } = contractUsageTone(Number(used), Number(limit));
  return { ...meter, color: fillClass, parts: [{ text: write(Number(used), Number(limit)), kind }] };
}

function hasFixedPrice({ type, hours_total }: UsedContract): boolean {
  // Without `hours_total` there is no work to set against the price, so such a contract is
  // compared by period instead.
  return (type === 'fixed_price' || type === 'milestone') && isPresent(hours_total);
}

/** The hours that the price would pay for, and what is left of it as profit. */
function ofPrice(contract: UsedContract): Usage | undefined {
  // For a price of 250, a rate of 50 and 10 hours, 250 / 50 = 5 hours are paid for, the work costs
  // 500 and the profit is (250 − 500) / 250 = −100 %.
  const { hours, amount, paidHours, pct, profit, color } = priceProgress(contract);
  if (amount === 0 && hours === 0) return undefined;
  const parts: UsagePart[] = [{ text: `${contract.hours_total} hrs` }];
  if (paidHours > 0) parts.push({ text: `of ${paidHours.toFixed(1)} equiv` });
  // Price and profit are parts of their own with different kinds, so that one can be hidden while
  // the other stays.
  if (amount > 0) parts.push({ text: formatMoney(amount, 'localShort'), kind: 'clientRate' });
  if (profit !== undefined) parts.push({ text: profitText(profit), kind: 'profit' });
  return { pct, over: false, color, parts };
}

function ofLastPeriod(contract: UsedContract, day: Dayjs): Usage | undefined {
  const isWeekly = contract.period === 'weekly';
  const current = (isWeekly ? contract.hours_this_week : contract.hours_this_month) ?? 0;
  const last = (isWeekly ? contract.hours_last_week : contract.hours_last_month) ?? 0;
  const [hours, lastHours] = [Number(current), Number(last)];
  if (hours === 0 && lastHours === 0) return undefined;
  const before = lastHours > 0 ? ` (last: ${last})` : '';
  // A full bar is the larger of the two periods, but at least 1 hour: 5 hours after 4 fill it, 2
  // after 8 fill a quarter, and half an hour after none fills half. There is no `tone`, as nothing
  // here is a limit.
  return {
    pct: (100 * hours) / Math.max(lastHours, hours, 1),
    over: false,
    color: hours > lastHours && lastHours > 0 ? 'bg-danger' : 'bg-success',
    parts: [{ text: `${current} hrs · ${isWeekly ? weekOf(day) : monthOf(day)}${before}` }],
  };
}

function isPresent(figure: Figure): boolean {
  // 0 is a figure, but '' is not, though `Number('')` would make 0 of it.
  return figure !== null && figure !== undefined && figure !== '';
}

function hoursOf(used: number, limit: number): string {
  // The limit is written without padding: '40.00' has already become the number 40.
  return `${used.toFixed(1)} of ${limit} hrs`;
}

/** Weeks begin on Monday. */
function weekOf(day: Dayjs): string {
  // `day()` is 0 on a Sunday, so this takes off the days since Monday: none on a Monday, 6 on a
  // Sunday. Sunday, Dec 27 thus leads back to Dec 21.
  return `week of ${day.subtract((day.day() + 6) % 7, 'day').format('MMM D')}`;
}

function monthOf(day: Dayjs): string {
  // Measured against today, so usage counted in an earlier month isn't passed off as the current
  // one.
  return day.isSame(now(), 'month') ? 'this month' : day.format('MMMM');
}
