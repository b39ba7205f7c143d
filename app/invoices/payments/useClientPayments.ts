import type { ClientPayment } from '#core/records/invoice.ts';
import { getClientPayments } from '#core/services/clientPayments.ts';
import { upsert } from '#core/store/lists.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** The payments of clients. They load each time they come into view, since invoices and other windows change them, too. */
export function useClientPayments(isInView: boolean) {
  const { data, previous, failure, change, reload } = useRequest(isInView ? 'payments' : undefined, getClientPayments);
  useRefetchOnReturn(() => void reload(), { minHiddenTime: 0, enabled: isInView });
  const edit = (changed: (payments: readonly ClientPayment[]) => readonly ClientPayment[]) =>
    change((now) => ({ ...now, client_payments: changed(now.client_payments) }));
  return {
    /** None until they are loaded. */
    payments: (data ?? previous)?.client_payments,
    failure,
    reload,
    take: (saved: ClientPayment) => edit((payments) => upsert(payments, saved)),
    remove: (id: ClientPayment['id']) => edit((payments) => payments.filter((payment) => payment.id !== id)),
  };
}
