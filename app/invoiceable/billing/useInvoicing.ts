import { useState } from 'react';
import { askAboutUnreviewed } from '#components/billing/askAboutUnreviewed.ts';
import { timeQuestion } from '#components/billing/timeQuestion.ts';
import { useInvoiceGuard } from '#components/billing/useInvoiceGuard.ts';
import { PRESENTATION_MASK, usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { changeRates } from '#components/reports/changeRates.ts';
import { inThisPage } from '#core/api/createOnce.ts';
import { explained } from '#core/api/explained.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { invoicePath } from '#core/lib/invoices/invoicePath.ts';
import { listed } from '#core/lib/listed.ts';
import type { Client } from '#core/records/client.ts';
import type { Invoice, InvoiceNumber } from '#core/records/invoice.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import type { InvoicedTimers, NewInvoice } from '#core/services/invoices.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastWarning, toastWithStep } from '#ui/toasts/toasts.ts';
import { addToInvoiceOnce } from './addToInvoiceOnce.ts';
import { askAboutIdle } from './askAboutIdle.ts';
import { billedTime, type ChosenTime, isEmpty, isWaiting, ratedTimers, sumChosen } from './billedTime.ts';
import type { Addition, Made } from './billOnce.ts';
import { createInvoiceOnce } from './createInvoiceOnce.ts';
import { incompleteTasks } from './incompleteTasks.ts';
import { loadTimersAnew, withOwnRates } from './loadRates.ts';
import { soleClient } from './soleClient.ts';

export interface InvoicedList {
  /** The one client whose time is listed; none when it is that of several, or of all but one. */
  readonly client: Client['id'] | undefined;
  /** Lists the time of one client only. Their ticks stay. */
  readonly chooseClient: (client: Client['id']) => void;
  readonly period: Pick<InvoicedTimers, 'start' | 'end'>;
  /** For what the server has taken. */
  readonly changeTimers: (edit: (timers: readonly Timer[]) => readonly Timer[]) => void;
  /** Has the list loaded anew. */
  readonly refresh: () => void;
  /** Takes the ticks of what is billed away, or all. */
  readonly deselect: (billed?: InvoicedTimers) => void;
}

export type Invoicing = ReturnType<typeof useInvoicing>;

/** What can be done with the ticked time and contracts. */
export function useInvoicing({ client, chooseClient, period, changeTimers, refresh, deselect }: InvoicedList) {
  const { getItem } = useAppContext();
  const { hides } = usePresentationMode();
  const signalUntilLeft = useSignalUntilLeft();
  const askForInvoice = useInvoiceGuard();
  const [numbers, setNumbers] = useState<readonly InvoiceNumber[]>([]);
  const [lostInvoice] = useState(() => inThisPage<NewInvoice>());
  const [lostAddition] = useState(() => inThisPage<Addition>());

  const finish = (chosen: ChosenTime, { billed }: Made, done: string, wanted = billed.invoice_id) => {
    const { timers, contract_groups } = billed;
    const isChosen = isEqualObject({ timers, contract_groups }, billedTime(chosen));
    const ids = [...timers, ...contract_groups.flatMap(({ timer_ids }) => timer_ids)];
    const all = isChosen ? [...chosen.timers, ...chosen.groups.flatMap((group) => group.timers)] : [];
    const gone = new Set([...ids, ...all.filter((timer) => timer.invoice_id).map(({ id }) => id)]);
    changeTimers((list) => list.filter(({ id }) => !gone.has(id)));
    deselect(isChosen ? undefined : billed);
    refresh(); // which of the contracts are invoiced by now
    const tell = (message: string) =>
      toastWithStep(message, 'Open', () => window.open(invoicePath(billed.invoice_id), '_blank', 'noopener'));
    if (!isChosen || billed.invoice_id !== wanted) {
      return tell(`Invoice #${billed.invoice_id} has what was ticked before.`);
    }
    tell(done);
    const { leftOut } = sumChosen(chosen);
    if (leftOut.length > 0) toastWarning(`Left out: ${listed(leftOut)}.`);
  };
  const fail = (answer: ServiceFailure, outcome: 'refused' | 'unknown', text: string) => {
    if (outcome === 'refused') refresh(); // somebody else may have billed it
    toastFailure(explained(answer), text);
  };

  const askForClient = (chosen: ChosenTime) => {
    const message = 'Please select one client to create invoice.';
    const meant = soleClient(chosen, getItem('clients'));
    if (meant) toastWithStep(message, meant.name, () => chooseClient(meant.id), { signal: signalUntilLeft() });
    else toastError(message);
  };

  const isReviewed = ({ timers }: ChosenTime, message: string) => {
    const unreviewed = timers.filter((timer) => isWaiting(timer) && !timer.reviewed_by_company_user_id);
    return askAboutUnreviewed(unreviewed.length, message);
  };

  return {
    /** Of the invoices made since the page was opened. */
    numbers,

    async create(chosen: ChosenTime): Promise<void> {
      const question = incompleteTasks(chosen.timers.filter(isWaiting), (price) =>
        hides('clientRate') ? PRESENTATION_MASK : `$${price}`,
      );
      const title = 'Incomplete Fixed-Price Tasks';
      if (question && !(await confirmed({ title, message: question, confirmLabel: 'Continue', danger: false }))) return;
      if (!(await askAboutIdle(chosen))) return;
      if (!(await isReviewed(chosen, 'Are you sure you want to create the invoice?'))) return;
      if (client === undefined) return askForClient(chosen);
      const time = billedTime(chosen);
      if (isEmpty(time)) return toastError('Nothing of this waits for an invoice.');

      const creation = await createInvoiceOnce({ client, ...time, ...period }, lostInvoice);
      if (creation.outcome !== 'done') {
        return fail(creation.answer, creation.outcome, 'Failed to create a new invoice.');
      }
      setNumbers((all) => [...all, creation.answer.billed.invoice_id]);
      finish(chosen, creation.answer, 'Create a new invoice successfully.');
    },

    /** Whether an invoice is to be chosen for it. */
    async mayAdd(chosen: ChosenTime): Promise<boolean> {
      if (isEmpty(billedTime(chosen))) {
        toastError('Nothing of this waits for an invoice.');
        return false;
      }
      return (await askAboutIdle(chosen)) && isReviewed(chosen, 'Are you sure you want to add these to the invoice?');
    },

    async add(chosen: ChosenTime, invoice: Invoice): Promise<Refusal | void> {
      if (!invoice.invoice_id) return { message: 'This invoice has no number yet.' };
      const work = [...chosen.timers, ...chosen.groups];
      const asked = await askForInvoice(invoice.invoice_id, (now) => timeQuestion(now, work, getItem('clients')));
      if (asked.refusal) return asked.refusal;

      const add = addToInvoiceOnce(lostAddition);
      const addition = await add({ invoice_id: invoice.invoice_id, ...billedTime(chosen), ...period, ...asked.terms });
      if (addition.outcome === 'done') {
        finish(chosen, addition.answer, 'Invoice updated successfully.', invoice.invoice_id);
        void asked.tellTotal();
        return;
      }
      if (addition.outcome === 'refused') refresh();
      return { message: 'Failed to add timers to invoice.', ...explained(addition.answer) };
    },

    async setRate(chosen: ChosenTime, rate: number): Promise<Refusal | void> {
      const before = await withOwnRates(ratedTimers(chosen));
      if (!before.success) return explained(before);
      const ids = new Set(before.timers.map(({ id }) => id));
      return changeRates({
        field: 'client_rate',
        rate,
        timers: before.timers,
        loadAnew: loadTimersAnew,
        isSettled: ({ invoice_id }) => Boolean(invoice_id),
        listedRate: ({ client_rate, default_client_rate }) => client_rate ?? default_client_rate,
        message: 'Adjust invoice rate successfully.',
        onChanged: () =>
          changeTimers((list) => list.map((timer) => (ids.has(timer.id) ? { ...timer, client_rate: rate } : timer))),
        refresh,
      });
    },
  };
}
