/*
 * Lets somebody look over QuickBooks customers before they become clients. The preview gives the
 * customers as sent, and what the person decides is kept apart from them in a map by id.
 * `reviewCustomer` joins the two into the rows that the table shows, so a row is worked out and
 * not stored. An edit in a cell goes through `decide` into the map and comes back as a new row; on
 * import, the same rows are turned into what the server gets.
 */
import { useMemo, useState } from 'react';
import { counted } from '#core/lib/counted.ts';
import {
  commitQuickBooksCustomers,
  type Counts,
  type ImportedCustomer,
  previewQuickBooksCustomers,
} from '#core/services/quickBooksImport.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { customerColumns } from './customers/customerColumns.tsx';
import {
  type Decision,
  importedCustomers,
  reviewCustomer,
  type ReviewedCustomer,
} from './customers/reviewCustomers.ts';
import { Found } from './Found.tsx';
import { ImportDialog } from './ImportDialog.tsx';
import type { ImportDialogProps } from './importDialogProps.ts';
import { useReviewedImport } from './useReviewedImport.ts';
import { useWaiting } from './useWaiting.ts';

/** Makes clients of QuickBooks customers, or links them to those that exist. */
export const QuickBooksCustomerImportModal = ({ isOpen, ...props }: ImportDialogProps) => (
  <FadeOut isOpen={isOpen} ms={300}>
    <CustomerImport {...props} />
  </FadeOut>
);

function CustomerImport({ onClose, onImported }: Omit<ImportDialogProps, 'isOpen'>) {
  const { waiting, lookAgain } = useWaiting(previewQuickBooksCustomers);
  // Holds only customers that somebody touched. One without an entry gets its usual fate and the
  // fields from QuickBooks.
  const [decisions, setDecisions] = useState<ReadonlyMap<ReviewedCustomer['id'], Decision>>(new Map());
  const { isImporting, importRows } = useReviewedImport<ImportedCustomer>({
    noun: 'customer',
    send: commitQuickBooksCustomers,
    describe: ({ created, linked }) =>
      `${created} created${linked > 0 ? ` + ${linked} linked to existing` : ''} from QuickBooks.`,
    lookAgain,
    onClose,
    onImported,
  });
  // Copies the map, since React would take the same one for no change. The merge keeps earlier
  // decisions: an email typed first is still there after the fate is set to `link` and back to
  // `create`.
  const decide = useSteadyCallback((id: ReviewedCustomer['id'], decision: Decision) =>
    setDecisions((now) => new Map(now).set(id, { ...now.get(id), ...decision })),
  );
  const columns = useMemo(() => customerColumns(decide), [decide]);
  const customers = waiting.data?.rows;
  const rows = useMemo(
    () => customers?.map((customer) => reviewCustomer(customer, decisions.get(customer.qb_id))),
    [customers, decisions],
  );

  async function send() {
    // One new client without a name holds back the whole import, and nothing is sent. `rows` is
    // set by then, because the count is 0 before loading and that disables the button.
    const nameError = rows!.find((row) => row.nameError)?.nameError;
    return nameError ? { errors: { name: nameError } } : importRows(importedCustomers(rows!));
  }

  // The count leaves out skipped rows: of 5 customers with 2 skipped, 3 are to be imported, and
  // with all 5 skipped the button is disabled.
  return (
    <ImportDialog
      noun="customer"
      unit="row"
      empty="Everything from QuickBooks is already in Tallowmere."
      waiting={waiting}
      note={waiting.data?.stats && <Summary {...waiting.data.stats} />}
      columns={columns}
      rows={rows}
      lookOf={lookOf}
      count={rows?.filter(({ fate }) => fate !== 'skip').length ?? 0}
      isChanged={rows?.some(({ isChanged }) => isChanged) ?? false}
      isImporting={isImporting}
      onImport={send}
      onClose={onClose}
    />
  );
}

type CustomerCounts = Counts<'fetched' | 'already_linked' | 'name_collision'>;

const lookOf = ({ fate }: ReviewedCustomer) => (fate === 'skip' ? 'omitted' : undefined);

/**
 * A missing `fetched` reads as 0, whereas the other two counts drop their whole sentence when they
 * are missing or 0.
 */
function Summary({ fetched, already_linked, name_collision }: CustomerCounts) {
  return (
    <>
      Fetched {counted(fetched ?? 0, 'active customer')} from QuickBooks.
      <Found count={already_linked}>already linked to Tallowmere clients (skipped).</Found>
      <Found count={name_collision}>
        have the same name as an existing client — default action is <b className="font-semibold">Link</b> (stamp QB ID
        on the existing client). Switch to <b className="font-semibold">Create</b> if they're genuinely separate.
      </Found>
    </>
  );
}
