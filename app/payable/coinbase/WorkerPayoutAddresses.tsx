/*
 * Lists a form for each worker in a section that opens, and holds the unsaved edits of them all in
 * one draft, keyed by worker id. Each form gets its own edit and reports changes into the draft,
 * which also feeds the guard against leaving with unsaved work. When a draft comes back with real
 * changes, the section opens by itself. After a save the loaded data is patched at once and then
 * loaded again.
 */
import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import type { PayoutWorker } from '#core/records/coinbase.ts';
import { DraftNotice } from '#ui/dialogs/DraftNotice.tsx';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import type { RequestState } from '#ui/loading/useRequest.ts';
import { PayoutAddressForm } from './PayoutAddressForm.tsx';
import { type Addresses, type EditedAddresses, isChanged } from './payoutRows.ts';

interface WorkerPayoutAddressesProps {
  readonly request: RequestState<{ readonly workers: readonly PayoutWorker[] }>;
  readonly onSaved: () => void;
}

/** By worker; none for those whom nobody has touched. */
type Edits = Readonly<Record<PayoutWorker['id'], EditedAddresses | undefined>>;

/**
 * Kept outside the component, like the empty list below, so both stay the same object from one
 * render to the next.
 */
const UNTOUCHED: Edits = {};
const NONE: readonly never[] = [];
const LOSS = { message: 'The payout addresses that you have not saved will be lost.' };

/** The addresses that workers are paid at, in a section that opens. */
export function WorkerPayoutAddresses({ request, onSaved }: WorkerPayoutAddressesProps) {
  const { data, change: changeLoaded, reload } = request;

  // There are no edits until the workers have loaded, hence the fallbacks wherever edits is read.
  const [edits, change, draft] = useFormDraft('Payout addresses', data && UNTOUCHED, {
    parts: data?.workers.map(partOf) ?? NONE,
    isNew: true, // each save looks for what has changed elsewhere
  });
  // Goes by isChanged, not by whether an edit exists: a worker with just an empty added row has an
  // edit but nothing to lose.
  const isDirty = Object.values(edits ?? UNTOUCHED).some((edited) => edited && isChanged(edited));
  useUnsavedChangesGuard(isDirty, LOSS, false, draft.beginAnew);

  const [isOpen, setIsOpen] = useState(false);
  const isBack = draft.isBack && isDirty;
  const [wasBack, setWasBack] = useState(false);
  // State is set during rendering, so React renders again before it shows a closed section.
  // Comparing with wasBack ends the loop, and since only the change to true opens the section, it
  // can be closed again while the notice is still up.
  if (isBack !== wasBack) {
    setWasBack(isBack);
    if (isBack) setIsOpen(true);
  }

  const takeSaved = (id: PayoutWorker['id'], payout_addresses: Addresses) => {
    const replace = (worker: PayoutWorker) => (worker.id === id ? { ...worker, payout_addresses } : worker);
    // The form has just dropped its edit and shows the loaded addresses. Without this patch the
    // old ones would reappear until the reload is done.
    changeLoaded((now) => ({ ...now, workers: now.workers.map(replace) }));
    void reload();
    onSaved();
  };

  // The browser toggles details by itself; onToggle takes that into isOpen, so that later renders
  // don't disagree with it.
  return (
    <details className="group tlm-card" open={isOpen} onToggle={({ currentTarget }) => setIsOpen(currentTarget.open)}>
      <summary className="flex h-11 cursor-pointer list-none items-center gap-2 px-3 text-14 font-semibold">
        <ChevronDown className="tlm-i -rotate-90 text-ink-3 transition-transform group-open:rotate-0" />
        Worker payout addresses
      </summary>
      <div className="px-4 pb-2">
        <p className="pb-2 text-12 text-ink-3">
          Payments are matched to people by the address they were sent to. A worker without an address here will show up
          under unmatched sends.
        </p>
        {isBack && (
          <div className="-mx-6 pb-2">
            <DraftNotice draft={draft} isBusy={false} />
          </div>
        )}
        <Loaded
          request={request}
          skeleton={<Waiting />}
          className="mb-2"
          isEmpty={({ workers }) => workers.length === 0}
          empty="No workers to show."
        >
          {({ workers }) =>
            workers.map((worker) => (
              <PayoutAddressForm
                key={worker.id}
                worker={worker}
                edited={edits?.[worker.id]}
                onChange={(edited) => change({ [worker.id]: edited })}
                onSaved={(addresses) => takeSaved(worker.id, addresses)}
              />
            ))
          }
        </Loaded>
      </div>
    </details>
  );
}

const Waiting = () => (
  <div className="grid h-16 place-items-center">
    <Spinner size="lg" />
  </div>
);

/** What was typed for one person, to be found again. */
function partOf({ id, name }: PayoutWorker): FormPart<Edits> {
  return {
    label: String(id),
    fields: [id],
    // Empty text means that there is nothing to find again for this worker. Otherwise all rows are
    // listed, untouched ones too, as in the name followed by ", Base 0xa, Polygon 0xb".
    words({ [id]: edited }) {
      if (!edited || !isChanged(edited)) return '';
      return `${name}, ${edited.rows.map(({ label, address }) => `${label} ${address}`).join(', ')}`;
    },
  };
}
