import { nextId } from '../../rows.ts';
import type { PaymentRecords } from './paymentRecords.ts';

type Kind = PaymentRecords['lastPayments'][number]['kind'];

/** Never that of a deleted one: a window that still shows that would change or delete another payment. */
export function nextPaymentId(kind: Kind, records: PaymentRecords): number {
  const { last_id } = records.lastPayments.find((row) => row.kind === kind)!;
  const id = nextId([...records[kind], { id: last_id }]);
  records.lastPayments = records.lastPayments.map((row) => (row.kind === kind ? { kind, last_id: id } : row));
  return id;
}
