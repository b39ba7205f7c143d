import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import type { BilledWork } from '../../billing/foreignClients.ts';
import { timeQuestion } from '../../billing/timeQuestion.ts';
import { UNASKED, useInvoiceGuard } from '../../billing/useInvoiceGuard.ts';

/** Ask the returned function before a timer goes on the invoice whose number was typed in its form. */
export function useNumberGuard() {
  const { getItem } = useAppContext();
  const ask = useInvoiceGuard();
  return async (number: InvoiceNumber | '' | null | undefined, timer: BilledWork & { readonly id?: Timer['id'] }) => {
    if (!number) return UNASKED;
    const answer = await ask(number, (invoice, lines) => {
      const isThere = lines.some(({ id }) => id === timer.id); // an answer was lost
      const isRefused = invoice.status !== 'open'; // by the server, which says so at the field
      return isThere || isRefused ? undefined : timeQuestion(invoice, [timer], getItem('clients'));
    });
    // Members can't look at invoices, and a number may be wrong: the form's own answer says what is to be said.
    const isUnseen = [403, 404].includes(Number(answer.refusal?.status));
    return isUnseen ? UNASKED : answer;
  };
}
