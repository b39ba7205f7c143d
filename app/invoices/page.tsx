/*
 * Holds what the tabs of invoices share and joins them. The list's state lives here, outside its
 * tab, and a changed invoice arrives through take or remove, be it from a column, the detail
 * window, a dialog or a message. These correct the loaded rows at once and raise a counter that
 * the summary and graph tabs get as a prop. Where only the fact of a change is known, as after a
 * batch or a change of payments, reload fetches the list and raises the same counter.
 */
import { CalendarPlus } from 'lucide-react';
import { useReducer, useState } from 'react';
import { useSavedOutside } from '#components/invoices/edits/useSavedOutside.ts';
import { useLoadedClients } from '#components/reports/useLoadedClients.ts';
import type { BatchResult } from '#core/records/batchInvoice.ts';
import type { Invoice, InvoiceNumber } from '#core/records/invoice.ts';
import { withoutStandIns } from '#core/records/record.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastWithStep } from '#ui/toasts/toasts.ts';
import { BatchInvoiceWizard } from './batch/BatchInvoiceWizard.tsx';
import type { ChangedInvoice } from './changedInvoice.ts';
import { InvoiceDetailModal } from './detail/InvoiceDetailModal.tsx';
import { useInvoiceMessages } from './detail/useInvoiceMessages.ts';
import { useOpenInvoice } from './detail/useOpenInvoice.ts';
import { InvoiceGraphTab } from './graph/InvoiceGraphTab.tsx';
import { InvoicesPanel, InvoicesTabs } from './InvoicesTabs.tsx';
import { InvoicesTab } from './list/InvoicesTab.tsx';
import { useInvoiceList } from './list/useInvoiceList.ts';
import { mayHideNew } from './mayHideNew.ts';
import { ClientPaymentsTab } from './payments/ClientPaymentsTab.tsx';
import { type NextStep, NextStepDialogs } from './rows/NextStepDialogs.tsx';
import { useInvoiceColumns } from './rows/useInvoiceColumns.tsx';
import { InvoiceSummaryTab } from './summary/InvoiceSummaryTab.tsx';

/** Where owners follow, change and bill invoices. */
export default function InvoicesPage() {
  useLoadedClients();
  const { setItem } = useAppContext();
  const list = useInvoiceList();
  // The tab in view is one of the list's filters, so choosing a tab goes through list.change. The
  // view is among the keys that leave the page number alone: a look at the graph doesn't by itself
  // send the list back to its first page.
  const { view } = list.filters;
  const opened = useOpenInvoice();
  const [nextStep, setNextStep] = useState<NextStep>();
  const [isBilling, setIsBilling] = useState(false);
  const signalUntilLeft = useSignalUntilLeft();
  /** Of invoices, here or in their windows: the figures in view follow. */
  const [changes, countChange] = useReducer((count: number) => count + 1, 0);

  const take = useSteadyCallback((taken: ChangedInvoice) => {
    const changed = withoutStandIns(taken);
    list.take(changed);
    countChange();
    // An open dialog holds its own copy of the invoice, which the list can't reach, so the change
    // is merged there too. With no step open, undefined stays undefined.
    setNextStep((step) => step && { ...step, invoice: withChange(step.invoice, changed) });
  });
  const remove = (id: Invoice['id']) => {
    list.remove(id);
    countChange();
  };
  // Unlike take and remove this has no invoice to work with, so no row changes until the list's
  // answer is there.
  const reload = () => {
    void list.reload();
    countChange();
  };
  useSavedOutside(reload);
  useInvoiceMessages({ onUpdateItem: take, onDeleteItem: remove });
  const columns = useInvoiceColumns({
    onOpenPaymentModal: useSteadyCallback((invoice: Invoice) => setNextStep({ kind: 'payment', invoice })),
    onOpenNoteModal: useSteadyCallback((invoice: Invoice) => setNextStep({ kind: 'note', invoice })),
    onOpenInvoiceModal: useSteadyCallback((number: InvoiceNumber) => {
      setItem('lastOpenedChatType', 'invoice');
      setItem('lastOpenedChatId', number);
      opened.open(number);
    }),
    onUpdateItem: take,
  });

  // The reload comes first and whatever the result says; only the message depends on the count and
  // the filters.
  const noteCreated = ({ totals }: BatchResult) => {
    reload();
    // No totals and a count of 0 both end here. With invoices created in January, month 12 among
    // the filters leads to the message, month 1 alone doesn't.
    if (!totals?.invoices_created || !mayHideNew(list.filters)) return;
    toastWithStep('The filters may hide the new invoices.', 'Show', list.reset, { signal: signalUntilLeft() });
  };

  return (
    <main className="tlm-main flex flex-col gap-3">
      <h1 className="sr-only">Invoices</h1>
      <div className="flex items-end gap-3 border-b border-line max-md:flex-col-reverse max-md:items-stretch">
        <div className="-mb-px min-w-0 flex-1">
          <InvoicesTabs view={view} onChoose={(chosen) => list.change({ view: chosen })} />
        </div>
        <button type="button" className="tlm-btn btn-primary mb-2 max-md:mb-0" onClick={() => setIsBilling(true)}>
          <CalendarPlus className="tlm-i" />
          Create invoices for period
        </button>
      </div>
      <InvoicesPanel of="summary" view={view}>
        <InvoiceSummaryTab isShown={view === 'summary'} changes={changes} />
      </InvoicesPanel>
      <InvoicesPanel of="graph" view={view}>
        <InvoiceGraphTab isShown={view === 'graph'} changes={changes} />
      </InvoicesPanel>
      <InvoicesPanel of="invoices" view={view}>
        <InvoicesTab list={list} columns={columns} />
      </InvoicesPanel>
      <InvoicesPanel of="payments" view={view}>
        <ClientPaymentsTab isShown={view === 'payments'} onInvoicesChange={reload} />
      </InvoicesPanel>

      <InvoiceDetailModal invoiceId={opened.number} onClose={opened.close} onUpdateItem={take} onDeleteItem={remove} />
      <NextStepDialogs step={nextStep} onClose={() => setNextStep(undefined)} onUpdateItem={take} />
      <BatchInvoiceWizard isOpen={isBilling} onClose={() => setIsBilling(false)} onCreated={noteCreated} />
    </main>
  );
}

/**
 * Merges by id: an invoice with another id is returned as the same object, so a change elsewhere
 * on the page can't leak into the open dialog.
 */
const withChange = (invoice: Invoice, changed: ChangedInvoice): Invoice =>
  invoice.id === changed.id ? { ...invoice, ...changed } : invoice;
