import { nextId } from '../../rows.ts';
import type { PaymentRecords } from './paymentRecords.ts';

type Kind = keyof PaymentRecords;

interface NumberedPayments extends PaymentRecords {
  /** The last id of each kind. Demos that were kept before have none until the next payment. */
  lastPayments?: readonly { readonly kind: Kind; readonly id: number }[];
}

/** Never that of a deleted one: a window that still shows that would change or delete another payment. */
export function nextPaymentId(kind: Kind, records: NumberedPayments): number {
  const last = records.lastPayments ?? [];
  const id = nextId([...records[kind], ...last.filter((row) => row.kind === kind)]);
  records.lastPayments = [...last.filter((row) => row.kind !== kind), { kind, id }];
  return id;
}
