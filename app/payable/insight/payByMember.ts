import { addAmounts, roundToCents } from '#core/lib/money.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { PayLogEntry } from '#core/services/workerPayments.ts';

interface Pay {
  /** Dollars. */
  readonly paid: number;
  readonly unpaid: number;
}

/** What somebody got in a month, and what is still owed. */
export interface MemberPay extends Pay {
  readonly memberId: CompanyUser['id'];
  readonly payments: readonly (Pay & Pick<PayLogEntry, 'payed_at' | 'created_at'>)[];
}

/** Sums up a month's payments for each person. Who was paid most comes first. */
export function payByMember(logs: readonly PayLogEntry[]): readonly MemberPay[] {
  const members = new Map<MemberPay['memberId'], MemberPay['payments']>();
  for (const { company_user_id, amount, left_amount, payed_at, created_at } of logs) {
    const unpaid = roundToCents(Number(left_amount));
    const payment = { paid: roundToCents(Number(amount) - unpaid), unpaid, payed_at, created_at };
    members.set(company_user_id, [...(members.get(company_user_id) ?? []), payment]);
  }
  return Array.from(members, ([memberId, payments]) => ({
    memberId,
    payments,
    paid: addAmounts(payments.map(({ paid }) => paid)),
    unpaid: addAmounts(payments.map(({ unpaid }) => unpaid)),
  })).toSorted((a, b) => b.paid - a.paid);
}
