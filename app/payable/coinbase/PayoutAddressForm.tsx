/*
 * Edits one worker's payout addresses and saves them together. What was typed lives with the
 * parent as edited, while this form keeps only the notes, the busy state, the row added last and
 * the signal for its undo toasts. Typing, adding, removing and undoing all go through change,
 * which clears the notes and tells the parent. A save checks the rows first, then ends in failure,
 * in a conflict that puts merged rows into the form, or in saved addresses that replace the edit.
 */
import { Plus } from 'lucide-react';
import { type FormEvent, useLayoutEffect, useRef, useState } from 'react';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { explained } from '#core/api/explained.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import type { PayoutWorker } from '#core/records/coinbase.ts';
import { focusFault } from '#ui/forms/focusFault.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { useBusyFocus } from '#ui/overlay/useBusyFocus.ts';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess, toastUndoable, toastWarning } from '#ui/toasts/toasts.ts';
import { PayoutAddressRow } from './PayoutAddressRow.tsx';
import {
  type Addresses,
  type EditedAddresses,
  findRowErrors,
  type PayoutRow,
  type RowNotes,
  rowsOf,
} from './payoutRows.ts';
import { restoreAddresses } from './restoreAddresses.ts';
import { savePayoutAddresses } from './savePayoutAddresses.ts';

interface PayoutAddressFormProps {
  readonly worker: PayoutWorker;
  /** None while nobody has changed anything. */
  readonly edited: EditedAddresses | undefined;
  readonly onChange: (edited: EditedAddresses | undefined) => void;
  /** The server has these now. */
  readonly onSaved: (addresses: Addresses) => void;
}

/**
 * One shared object, so clearing notes that are already clear keeps the same reference and the
 * focus effect doesn't run on each keystroke.
 */
const NO_NOTES: RowNotes = {};

/** The payout addresses of one worker. */
export function PayoutAddressForm({ worker, edited, onChange, onSaved }: PayoutAddressFormProps) {
  const { name, payout_addresses } = worker;
  // Without an edit the rows are derived from the worker, so new addresses from the server show up
  // by themselves. With one, from stays what the edit began with, whatever the worker prop says by
  // now.
  const { from, rows } = edited ?? { from: payout_addresses, rows: rowsOf(payout_addresses) };
  const [notes, setNotes] = useState(NO_NOTES);
  const [isSaving, setIsSaving] = useState(false);
  // The row added last; it alone is given isFocused.
  const [added, setAdded] = useState<PayoutRow['id']>();
  const removals = useRef(new AbortController());
  const form = useRef<HTMLFormElement>(null);
  useBusyFocus(form, isSaving);
  // Runs after the notes are in the DOM, so a field that has just become invalid can be found. The
  // ref is set by then, as React attaches refs before layout effects run.
  useLayoutEffect(() => focusFault(form.current!), [notes]);

  const change = (next: readonly PayoutRow[]) => {
    setNotes(NO_NOTES);
    // Typing a letter and deleting it again gives the rows that from gives, and the edit is
    // dropped. An added row has an id of its own, so it counts as an edit here even while it is
    // empty.
    onChange(isEqualObject(next, rowsOf(from)) ? undefined : { from, rows: next });
  };
  const type = (id: PayoutRow['id'], typed: Partial<PayoutRow>) =>
    change(rows.map((row) => (row.id === id ? { ...row, ...typed } : row)));

  const add = () => {
    // The row has no was, which marks it as not yet on the server. Its id can't be the label, as
    // in saved rows, because the label is still empty and changes with typing, while the id is the
    // React key.
    const row = { id: makeUuid(), label: '', address: '' };
    setAdded(row.id);
    change([...rows, row]);
  };
  // Undo may come after more typing, so the row has to go into the rows of that moment. If there
  // are fewer than at by then, toSpliced puts it at the end.
  const putBack = useSteadyCallback((row: PayoutRow, at: number) => change(rows.toSpliced(at, 0, row)));
  const remove = (row: PayoutRow, at: number) => {
    change(rows.toSpliced(at, 1));
    // The label names the row, or else the address: " " and "0xa" give "Removed 0xa". A row with
    // neither is removed without a toast, as nothing is lost.
    const what = row.label.trim() || row.address.trim();
    if (what) toastUndoable(`Removed ${what}`, () => putBack(row, at), { signal: removals.current.signal });
  };

  const save = async (event: FormEvent) => {
    event.preventDefault();
    if (isSaving) return;
    const errors = findRowErrors(rows);
    // Set even when there are no errors, so that notes from an earlier try disappear before the
    // request starts.
    setNotes(errors);
    if (Object.keys(errors).length > 0) return;

    setIsSaving(true);
    const saving = await savePayoutAddresses(worker.id, { from, rows });
    setIsSaving(false);
    // The edit is left alone here, so everything typed is still there for another try.
    if (saving.outcome === 'failed') {
      return toastFailure(explained(saving.answer), "Couldn't save the address.");
    }
    if (saving.outcome === 'changed') {
      // The merged edit brings its own from, so it goes to onChange directly. Going through change
      // would keep the old from.
      onChange(saving.edited);
      setNotes(saving.notes);
      return toastWarning(`Somebody else has changed ${name}'s payout addresses meanwhile. Nothing was saved.`);
    }
    removals.current.abort(); // from here on the server has to take them back
    removals.current = new AbortController();
    // These belong together: without the edit the form shows the worker's addresses, and onSaved
    // is what makes those the saved ones.
    onChange(undefined);
    onSaved(saving.addresses);
    const message = `Saved ${name}'s payout address.`;
    if (Object.keys(saving.removed).length === 0) return toastSuccess(message);
    offerUndoUntilDone({
      message,
      // Undo is offered only if the save removed something. The answer is returned either way, so
      // the toast can tell of a failure.
      async undo() {
        const answer = await restoreAddresses(worker, saving.removed);
        if (answer.success) onSaved(answer.addresses);
        return answer;
      },
      failureText: "Couldn't put the address back.",
    });
  };

  return (
    <form
      ref={form}
      aria-label={name}
      tabIndex={-1}
      noValidate
      className="flex flex-wrap items-start gap-x-3 gap-y-2 border-t border-line py-2 outline-none md:flex-nowrap"
      onSubmit={(event) => void save(event)}
    >
      <span className="flex h-8 min-w-0 flex-1 pointer-coarse:h-10 items-center gap-2 text-13 font-medium md:w-45 md:flex-none">
        <UserAvatar user={worker} size="md" className="flex-none" />
        <span className="truncate" title={name}>
          {name}
        </span>
      </span>
      <div
        inert={isSaving}
        className="order-1 grid w-full max-md:empty:hidden gap-1.5 md:order-none md:w-auto md:flex-1"
      >
        {rows.map((row, at) => (
          <PayoutAddressRow
            key={row.id}
            row={row}
            note={notes[row.id]}
            isFocused={row.id === added}
            onType={(typed) => type(row.id, typed)}
            onRemove={() => remove(row, at)}
          />
        ))}
      </div>
      <span className="flex flex-none gap-1.5">
        <button
          type="button"
          className="tlm-btn btn-ghost max-md:btn-icon"
          aria-label={rowLabel('Add an address', name)}
          disabled={isSaving}
          onClick={add}
        >
          <Plus className="tlm-i tlm-i-14" />
          <span className="max-md:hidden">Add an address</span>
        </button>
        <button
          type="submit"
          className="tlm-btn btn-secondary"
          aria-label={isSaving ? undefined : rowLabel('Save', name)}
          disabled={isSaving}
        >
          {isSaving ? 'Saving…' : 'Save'}
        </button>
      </span>
    </form>
  );
}
