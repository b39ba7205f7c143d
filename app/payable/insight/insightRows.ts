import { addAmounts } from '#core/lib/money.ts';
import type { LoadState } from '#ui/loading/useRequest.ts';
import type { MemberPay } from './payByMember.ts';

/** A month and what was paid in it, as far as that is known. */
export interface PaidMonth extends Pick<LoadState<unknown>, 'failure' | 'reload'> {
  /** "2026/Nov" */
  readonly name: string;
  readonly members: readonly MemberPay[] | undefined;
}

export interface PayBar extends Pick<MemberPay, 'memberId' | 'paid' | 'unpaid'> {
  /** Of all that was paid in the month; none for a single payment. */
  readonly percent?: number;
  /** Of a single payment: its day, and when it was recorded. */
  readonly payed_at?: string | null;
  readonly created_at?: string;
}

export interface InsightRow {
  readonly id: string;
  readonly month: PaidMonth;
  /** One person's payments, or all of the month. */
  readonly isOnePerson: boolean;
  readonly bars: readonly PayBar[];
  readonly paid: number | undefined;
}

/** A row for each month with a bar for each person, then one for each person and month with a bar for each payment. */
export function insightRows(months: readonly PaidMonth[]): readonly InsightRow[] {
  const all = months.map((month): InsightRow => {
    const paid = month.members && addAmounts(month.members.map((member) => member.paid));
    const bars = month.members?.map((member) => ({ ...member, percent: paid ? (100 * member.paid) / paid : 0 })) ?? [];
    return { id: month.name, month, isOnePerson: false, bars, paid };
  });
  const each = months.flatMap((month) =>
    (month.members ?? []).map(({ memberId, payments, paid }) => ({
      memberId,
      row: {
        id: `${month.name} ${memberId}`,
        month,
        isOnePerson: true,
        bars: payments.map((payment) => ({ ...payment, memberId })),
        paid,
      },
    })),
  );
  return [...all, ...each.sort((a, b) => a.memberId - b.memberId).map(({ row }) => row)];
}
