/*
 * Lets the user search for an invoice, pick one and confirm it. The filters change the search, the
 * search becomes a query, and the query's text is the key under which the results are requested.
 * The pick is kept as an id and looked up in the present results, so what is confirmed is always
 * an invoice of that list. The opener does the adding and can refuse it, which keeps the dialog
 * open.
 */
import { useState } from 'react';
import type { Invoice } from '#core/records/invoice.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { pause } from '#ui/loading/pause.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { FindInvoiceFilters } from './FindInvoiceFilters.tsx';
import { FoundInvoices } from './FoundInvoices.tsx';
import { ALL_OPEN, findInvoices, toInvoiceQuery } from './invoiceSearch.ts';

interface FindInvoiceModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Resolves to why it was refused, else to nothing: the dialog closes then. */
  readonly onConfirm: (invoice: Invoice) => Promise<Refusal | void>;
}

const PAUSE_MS = 250;

/** Finds an invoice to add something to. */
export function FindInvoiceModal({ isOpen, ...dialog }: FindInvoiceModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={500}>
      <FindInvoiceDialog {...dialog} />
    </FadeOut>
  );
}

function FindInvoiceDialog({ onClose, onConfirm }: Omit<FindInvoiceModalProps, 'isOpen'>) {
  const [search, setSearch] = useState(ALL_OPEN);
  const [pickedId, setPickedId] = useState<Invoice['id']>();
  const query = toInvoiceQuery(search);
  // The key is the query as text: an equal query in a new object asks for nothing new.
  const request = useRequest(JSON.stringify(query), async (signal) => {
    // Waits until typing rests, so that not every letter becomes a search.
    await pause(PAUSE_MS, signal);
    return findInvoices(query, signal);
  });
  // Undefined while the results don't hold the picked id, which also disables saving. If a filter
  // hides the invoice and a later one shows it again, it is picked again.
  const picked = request.data?.invoices.find(({ id }) => id === pickedId);

  async function add(): Promise<Refusal | void> {
    const refusal = picked && (await onConfirm(picked));
    // A refusal goes back to the form, which can show it; without one the dialog closes.
    if (refusal) return refusal;
    onClose();
  }

  return (
    <FormDialog
      title="Find Invoice"
      className="w-[640px]"
      isChanged={false}
      onClose={onClose}
      save={add}
      savesOnEnter={false}
      canSave={picked !== undefined}
      saveHint="Pick an invoice first."
      saveLabel="Add to invoice"
      busyLabel="Adding…"
      failureText="This couldn't be added. Try again."
    >
      <FindInvoiceFilters search={search} onChange={(changes) => setSearch({ ...search, ...changes })} />
      <div className="h-70">
        <Loaded
          request={request}
          skeleton={<Searching />}
          isEmpty={({ invoices }) => invoices.length === 0}
          empty="No invoices match these filters."
        >
          {({ invoices, totalInvoices }) => (
            <FoundInvoices invoices={invoices} total={totalInvoices} pickedId={pickedId} onPick={setPickedId} />
          )}
        </Loaded>
      </div>
    </FormDialog>
  );
}

/**
 * As high as the area of the results, so the dialog keeps its size while loading.
 */
const Searching = () => (
  <div className="grid h-70 place-items-center">
    <Spinner size="lg" />
  </div>
);
