import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { BatchInvoiceWizard } from './batch/BatchInvoiceWizard.tsx';
import { InvoiceGraphTab } from './graph/InvoiceGraphTab.tsx';
import { InvoicesTab } from './list/InvoicesTab.tsx';
import { useInvoiceList } from './list/useInvoiceList.ts';
import { ClientPaymentsTab } from './payments/ClientPaymentsTab.tsx';
import { useInvoiceColumns } from './rows/useInvoiceColumns.tsx';
import { InvoiceSummaryTab } from './summary/InvoiceSummaryTab.tsx';

const doNothing = () => undefined;

/** Where owners follow, change and bill invoices. */
export default function InvoicesPage() {
  const list = useInvoiceList();
  const { view } = list.filters;
  const columns = useInvoiceColumns({
    onOpenPaymentModal: doNothing,
    onOpenNoteModal: doNothing,
    onOpenInvoiceModal: doNothing,
    onUpdateItem: useSteadyCallback(list.take),
  });
  return (
    <main className="tlm-main flex flex-col gap-3">
      <h1 className="sr-only">Invoices</h1>
      <div role="tablist" className="tlm-tabs">
        {['summary', 'graph', 'invoices', 'payments'].map((name) => (
          <button
            key={name}
            type="button"
            role="tab"
            className="tlm-tab capitalize"
            aria-selected={name === view}
            onClick={() => list.change({ view: name })}
          >
            {name}
          </button>
        ))}
      </div>
      <InvoiceSummaryTab isShown={view === 'summary'} />
      <InvoiceGraphTab viewMode={view} />
      {view === 'invoices' && <InvoicesTab list={list} columns={columns} />}
      <ClientPaymentsTab isShown={view === 'payments'} onInvoicesChange={() => void list.reload()} />
      <BatchInvoiceWizard isOpen={false} onClose={doNothing} onCreated={() => void list.reload()} />
    </main>
  );
}
