/*
 * Loads the payments of clients and filters, sorts and pages them in the browser. Data runs one
 * way: payments give the choices, these correct the chosen filters, and filters and order give the
 * found rows, of which one page is shown. Saved and removed payments are put into the loaded list
 * directly, and onInvoicesChange tells the page when invoices are affected. While another tab is
 * in view only the dialog is rendered, but filters, order and page are kept, since their state
 * belongs to the component that stays.
 */
import { Download, Plus } from 'lucide-react';
import { useMemo, useState } from 'react';
import { useSavedOutside } from '#components/invoices/edits/useSavedOutside.ts';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import type { ClientPayment } from '#core/records/invoice.ts';
import { downloadInvoicePayments } from '#core/services/invoicePayments.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { lastPage } from '#ui/lists/lastPage.ts';
import { nextDirection } from '#ui/lists/nextDirection.ts';
import { PageFoot } from '#ui/lists/PageFoot.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastWithStep } from '#ui/toasts/toasts.ts';
import { clientPaymentColumns } from './clientPaymentColumns.tsx';
import { ALL_PAYMENTS, listPayments, paymentChoices, type PaymentFilters, type PaymentOrder } from './listPayments.ts';
import { PaymentFilterBar } from './PaymentFilterBar.tsx';
import { ClientPaymentModal } from './receipt/ClientPaymentModal.tsx';
import { removePayment } from './removePayment.ts';
import { useClientPayments } from './useClientPayments.ts';

interface ClientPaymentsTabProps {
  /** It stays while another tab is in view. */
  readonly isShown: boolean;
  /** Called when payments of invoices came, changed or went. */
  readonly onInvoicesChange: () => void;
}

const PAGE_SIZE = 25;
const NONE: readonly ClientPayment[] = [];

/** The money that clients have paid, and which invoices it went to. */
export function ClientPaymentsTab({ isShown, onInvoicesChange }: ClientPaymentsTabProps) {
  const { setItemFn } = useAppContext();
  const signalUntilLeft = useSignalUntilLeft();
  // Closing only turns isOpen off and keeps the payment, so the dialog's content doesn't switch to
  // that of a new payment as it closes. Adding sets an object without a payment, which drops the
  // one edited before.
  const [dialog, setDialog] = useState<{ readonly isOpen: boolean; readonly payment?: ClientPayment }>({
    isOpen: false,
  });
  // While the dialog applies parts that it may take back, the list stays as it was.
  const { payments, failure, reload, take, remove } = useClientPayments(isShown && !dialog.isOpen);
  // What somebody picked, which may no longer exist among the payments. Filtering, the filter bar
  // and the download go by the corrected filters and client below.
  const [chosen, setFilters] = useState(ALL_PAYMENTS);
  const [order, setOrder] = useState<PaymentOrder>({ key: 'payment_date', direction: 'desc' });
  const [chosenPage, setPage] = useState(0);
  const [isDownloading, setIsDownloading] = useState(false);

  // Drawn from all loaded payments rather than the filtered ones; otherwise choosing one client
  // would take the others out of the select.
  const choices = useMemo(() => paymentChoices(payments ?? NONE), [payments]);
  const client = choices.clients.find(({ id }) => id === chosen.client);
  // What was chosen may have gone with its last payment.
  const filters = useMemo(
    () => ({
      client: client?.id ?? '',
      year: choices.years.includes(chosen.year) ? chosen.year : '',
      status: chosen.status,
    }),
    [client?.id, choices, chosen],
  );
  // Undefined until payments are loaded, which the table and the page foot can tell from an empty
  // result.
  const found = useMemo(() => payments && listPayments(payments, filters, order), [payments, filters, order]);
  const total = found?.length ?? 0;
  // The page is capped on rendering, and chosenPage itself isn't rewritten. When the last row of
  // the last page is removed, the page before it shows without another state change.
  const page = Math.min(chosenPage, lastPage(total, PAGE_SIZE));
  // Pages count from 0: page 2 takes rows 50 to 74, and of 51 payments that is a single row, as
  // slice stops at the end.
  const rows = useMemo(() => found?.slice(page * PAGE_SIZE, (page + 1) * PAGE_SIZE), [found, page]);

  // Builds on the corrected filters, not on what was picked: a client that has gone is dropped for
  // good with the next change. Another filter gives another list, so its first page is shown.
  const filter = (changes: Partial<PaymentFilters>) => {
    setFilters({ ...filters, ...changes });
    setPage(0);
  };
  const sort = useSteadyCallback((key: string) => {
    setOrder({ key: key as PaymentOrder['key'], direction: nextDirection(key, order) });
    setPage(0);
  });
  const edit = useSteadyCallback((payment: ClientPayment) => setDialog({ isOpen: true, payment }));
  // Nothing changes unless removePayment answers that it is done. Then the payment leaves this
  // list, and its parts leave the shared invoicePayments: one payment may be split over several
  // invoices, and the filter drops each part that names it. The page hears of it last, as those
  // invoices now have less paid.
  const askToRemove = useSteadyCallback(async (payment: ClientPayment) => {
    if (!(await removePayment(payment))) return;
    remove(payment.id);
    setItemFn('invoicePayments', (all) => all.filter((part) => part.client_payment_id !== payment.id));
    onInvoicesChange();
  });
  const columns = useMemo(
    () => clientPaymentColumns({ edit, remove: (payment) => void askToRemove(payment) }),
    [edit, askToRemove],
  );
  const sorting = useMemo(() => ({ ...order, onSort: sort }), [order, sort]);

  // Tells of a new payment that the filters would swallow. While no payments are loaded, any saved
  // one counts as new.
  const takeSaved = useSteadyCallback((saved: ClientPayment) => {
    const isNew = !payments?.some(({ id }) => id === saved.id);
    take(saved);
    // Runs the list's own filter over this one payment, so the two can't disagree. With 2025
    // chosen, a new payment dated 2026 gives an empty result and thus the message; an edited one
    // that drops out of view does so silently.
    if (!isNew || listPayments([saved], filters, order).length > 0) return;
    // It may be clicked after the filters have changed again. That does no harm, because
    // ALL_PAYMENTS sets all three and nothing of the older ones remains.
    const showAll = () => filter(ALL_PAYMENTS);
    toastWithStep('The payment is saved. The filters hide it.', 'Show all', showAll, { signal: signalUntilLeft() });
  });
  // For changes to the parts of a payment: the page's invoices and this list both show them, so
  // both load anew.
  const followInvoices = useSteadyCallback(() => {
    onInvoicesChange();
    void reload();
  });
  // Only this list is reloaded, since the page listens for outside changes itself.
  useSavedOutside(() => void reload());
  const download = async () => {
    const isMeant = await confirmed({
      title: 'Download payments as CSV?',
      message: `The file has all payments ${client ? `of ${client.name}` : 'of all clients'}, whatever year and status are chosen.`,
      confirmLabel: 'Download',
      danger: false,
    });
    if (!isMeant) return;
    setIsDownloading(true);
    // The select works with the client's id, but the download is asked for by client_company_id
    // where there is one. Year and status aren't passed, as the question before has said.
    const answer = await downloadInvoicePayments(client ? (client.client_company_id ?? client.id) : '');
    setIsDownloading(false);
    if (!answer.success) toastFailure(answer, 'Error downloading CSV');
  };

  return (
    <>
      {isShown && (
        <div className="flex flex-col gap-3">
          <div className="flex flex-wrap items-center gap-2">
            <PaymentFilterBar {...choices} filters={filters} onChange={filter} />
            <span className="ml-auto flex gap-2 max-md:w-full max-md:*:flex-1">
              <button
                type="button"
                className="tlm-btn btn-secondary"
                disabled={isDownloading}
                onClick={() => void download()}
              >
                {isDownloading ? <Spinner /> : <Download className="tlm-i tlm-i-14" />}
                Download CSV
              </button>
              <button type="button" className="tlm-btn btn-secondary" onClick={() => setDialog({ isOpen: true })}>
                <Plus className="tlm-i tlm-i-14" />
                Add Payment
              </button>
            </span>
          </div>
          <div>
            <DataTable
              label="Payments"
              columns={columns}
              rows={rows}
              sorting={sorting}
              empty="No list exist"
              failure={
                failure !== undefined && (
                  <ReportFailure
                    what="the payments"
                    failure={failure}
                    shown={payments && 'those loaded before'}
                    onRetry={reload}
                  />
                )
              }
            />
            <PageFoot page={page} pageSize={PAGE_SIZE} total={found && total} onChoose={setPage} />
          </div>
        </div>
      )}
      <ClientPaymentModal
        isOpen={dialog.isOpen}
        payment={dialog.payment}
        onClose={() => setDialog((now) => ({ ...now, isOpen: false }))}
        onSaved={takeSaved}
        onInvoicesChange={followInvoices}
      />
    </>
  );
}
