/*
 * Shows the catalogue to owners, and a sentence in its place to others. `Catalogue` loads the
 * active offerings, or all of them once the archived ones are asked for, and splits them into two
 * lists. Changes of status, removals and saves from the dialog each end in `reload`, so the lists
 * come from the server and are not patched here. One dialog serves both new and existing
 * offerings.
 */
import { Plus } from 'lucide-react';
import { useState } from 'react';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import type { Offering } from '#core/records/contract.ts';
import { listOfferings, updateOffering } from '#core/services/offerings.ts';
import { isOwner } from '#core/session/role.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { OfferingDialog } from './OfferingDialog.tsx';
import { OfferingRow } from './OfferingRow.tsx';
import { removeWithUndo } from './removeWithUndo.ts';

export default function OfferingsPage() {
  // The request sits in `Catalogue`, so without this right it isn't mounted and nothing is loaded.
  const mayRead = useSelect('userData', isOwner);
  return (
    <main className="tlm-main">
      {mayRead ? <Catalogue /> : <p>Offerings carry prices, so they&apos;re visible to admins only.</p>}
    </main>
  );
}

/** What the company sells, and on demand what it no longer offers. */
function Catalogue() {
  const [withArchived, setWithArchived] = useState(false);
  // The two names keep the short and the full list apart as separate requests.
  const { data, previous, failure, isLoading, reload } = useRequest(
    withArchived ? 'all offerings' : 'offerings on offer',
    (signal) => listOfferings({ includeArchived: withArchived, signal }),
  );
  // An undo can come long after `remove` has done its own reload, so `removeWithUndo` reports it
  // by this event.
  usePageEvent('offeringsChanged', () => void reload());
  useCatchUp(() => void reload());
  // Kept apart from `isEditing`, so that closing doesn't clear it: the dialog would otherwise turn
  // into one for a new offering while it fades out.
  const [edited, setEdited] = useState<{ readonly offering?: Offering }>();
  const [isEditing, setIsEditing] = useState(false);
  // Called without an offering it opens an empty form. The button for adding calls it through an
  // arrow function, or the click event would be passed as the offering.
  const edit = (offering?: Offering) => {
    setEdited({ offering });
    setIsEditing(true);
  };

  // What is on offer stays in view while the rest comes, or when it doesn't.
  const offerings = (data ?? previous)?.offerings;
  const active = offerings?.filter(({ status }) => status === 'active') ?? [];
  // Taken from `data` alone, so archived rows and their count appear just when the current request
  // has brought them.
  const archived = data?.offerings.filter(({ status }) => status === 'archived') ?? [];
  // True while the rows in view come from the earlier request. The notice and the skeleton then
  // move below the button, next to where the archived ones would stand.
  const isOfRest = offerings !== undefined && data === undefined;

  const changeStatus = async ({ id }: Offering, status: Offering['status']) => {
    const answer = await updateOffering(id, { status });
    if (answer.success) toastSuccess(status === 'archived' ? 'Archived.' : 'Back in the catalogue.');
    else toastFailure(answer, "Couldn't change that.");
    // Reloads after a failure as well, since the list in view may be out of date. The row stays
    // busy until this is over.
    await reload();
  };
  const remove = async (offering: Offering) => {
    // Just archived rows can be removed, and they are in view when all offerings are loaded, so
    // the list passed on is complete. `offering` has to be an object out of that same list, as it
    // is told apart by identity.
    await removeWithUndo(offering, offerings ?? []);
    await reload();
  };
  // Serves both lists; the rows themselves tell active from archived.
  const rowsOf = (listed: readonly Offering[]) =>
    listed.map((offering) => (
      <OfferingRow
        key={offering.id}
        offering={offering}
        onEdit={() => edit(offering)}
        onChangeStatus={(status) => changeStatus(offering, status)}
        onRemove={() => remove(offering)}
      />
    ));
  // Built once and placed at one of two spots, above the list or below the button, depending on
  // `isOfRest`.
  const notice = failure !== undefined && (
    <FailureNotice className="mb-3" onRetry={reload}>
      {isOfRest ? "Couldn't load the things you no longer offer." : "Couldn't load the offerings."} {failure}
    </FailureNotice>
  );

  // While there are no offerings to show, a skeleton stands in during loading. The text for an
  // empty catalogue needs an answer without rows and without a failure. While the rest is still to
  // come the list stays, even with no active row, because archived ones may follow.
  return (
    <div className="max-w-250">
      <header className="mb-5 flex items-start justify-between gap-x-6 gap-y-3 max-md:flex-wrap">
        <div>
          <h1 className="text-20 font-semibold">Offerings</h1>
          <p className="max-w-155 text-ink-2">
            The things you sell. Selling one to a client makes a contract that starts with these terms, and changing a
            price here never touches work already agreed.
          </p>
        </div>
        <button type="button" className="tlm-btn btn-secondary ml-auto flex-none" onClick={() => edit()}>
          <Plus className="tlm-i tlm-i-14" /> Add offering
        </button>
      </header>

      {!isOfRest && notice}
      {offerings === undefined ? (
        isLoading && <SkeletonRows count={4} height={60} />
      ) : active.length + archived.length > 0 || isOfRest ? (
        <ul className="tlm-card" tabIndex={-1} aria-label="On offer">
          {active.length > 0 ? rowsOf(active) : <li className="p-4 text-ink-3">Nothing on offer right now.</li>}
        </ul>
      ) : (
        failure === undefined && (
          <div className="tlm-card tlm-empty">
            <strong>Nothing in the catalogue yet.</strong>
            <p className="max-w-120">
              You don&apos;t have to invent it up front. Sell something the usual way, and when you notice you&apos;ve
              sold it a few times, save that contract as an offering.
            </p>
          </div>
        )
      )}

      {offerings && (
        <button
          type="button"
          className="tlm-target mt-3 mb-2 inline-flex h-8 items-center font-medium text-primary-ink hover:underline"
          aria-expanded={withArchived}
          onClick={() => setWithArchived(!withArchived)}
        >
          {withArchived ? 'Hide' : 'Show'} things you no longer offer
          {archived.length > 0 && ` (${archived.length})`}
        </button>
      )}
      {isOfRest && notice}
      {isOfRest && isLoading && withArchived && <SkeletonRows count={1} height={60} />}
      {withArchived && archived.length > 0 && (
        <ul className="tlm-card bg-transparent" tabIndex={-1} aria-label="No longer offered">
          {rowsOf(archived)}
        </ul>
      )}

      <FadeOut isOpen={isEditing} ms={300}>
        <OfferingDialog offering={edited?.offering} onSaved={() => void reload()} onClose={() => setIsEditing(false)} />
      </FadeOut>
    </div>
  );
}
