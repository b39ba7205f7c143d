/*
 * Asks for a name and makes an offering from the terms of a contract. The name is kept in a form
 * draft under the contract's id. On saving, the terms are picked from the contract and sent
 * together with the draft's own mark and the try noted for that contract, which all dialogs share
 * through one map.
 */
import { createOfferingOnce } from '#components/contracts/createOfferingOnce.ts';
import { inThisPage, keptInBoth, type Unanswered } from '#core/api/createOnce.ts';
import { explained } from '#core/api/explained.ts';
import type { Contract } from '#core/records/contract.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

interface SaveAsOfferingDialogProps {
  readonly contract: Contract;
  readonly onClose: () => void;
}

const PARTS = [{ label: 'Name', fields: ['name'] }] as const;

/** The last try for a contract without an answer. It outlives the dialog, as the offering would that it has made. */
const tries = new Map<Contract['id'], Unanswered<string>>();
// The map lives as long as the module, so it is emptied with the rest of the personal state
// instead of by the dialog.
registerPersonalState(() => tries.clear());

/** Keeps the terms of a contract in the catalogue. */
export function SaveAsOfferingDialog({ contract, onClose }: SaveAsOfferingDialogProps) {
  const first = contract.name ?? '';
  const [{ name }, change, draft] = useFormDraft(
    'Save as an offering',
    { name: first },
    { of: contract.id, parts: PARTS, isNew: true },
  );

  async function save() {
    // A name of nothing but blanks ends here, before a try is noted or anything is sent.
    if (!name.trim()) return { errors: { name: 'It needs a name so people can find it.' } };
    const { type, rate, amount, budgeted_hours, budgeted_amount, period } = contract;
    const terms = { name: name.trim(), type, rate, amount, budgeted_hours, budgeted_amount, period };
    // A second save for the same contract takes up the try already noted, even if the dialog was
    // closed in between. It is noted before the request, so it is there when no answer comes.
    const unanswered = tries.get(contract.id) ?? inThisPage();
    tries.set(contract.id, unanswered);
    const answer = await createOfferingOnce(keptInBoth(draft.sent, unanswered))(terms);
    if (!answer.success) return explained(answer);
    // Reached only on success. A refused save has returned above, so the draft keeps the typed
    // name.
    draft.forget();
    toastSuccess("Saved. You'll find it under Offerings.");
    return onClose();
  }

  return (
    <FormDialog
      title="Save as an offering"
      className="w-[440px]"
      isChanged={name !== first}
      draft={draft}
      onClose={onClose}
      save={save}
      saveLabel="Save offering"
      busyLabel="Saving…"
      failureText="Couldn't save that as an offering."
    >
      <p className="text-ink-2">
        Keeps the terms so you can sell the same thing again. This contract is untouched, and editing the offering later
        won&apos;t change it.
      </p>
      <TextField
        name="name"
        label="What do you call it when you sell it?"
        placeholder="Monthly Bookkeeping"
        isFocused
        value={name}
        onChange={(text) => change({ name: text })}
      />
    </FormDialog>
  );
}
