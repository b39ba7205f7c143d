/*
 * Edits the note of an invoice in a dialog. The typed text lives in a draft kept per invoice, next
 * to the stored note it is compared with. Saving first reads the invoice anew: if its note has
 * changed meanwhile, the user sees that before anything is overwritten; otherwise the note is
 * sent, the draft dropped and the opener told.
 */
import { explained } from '#core/api/explained.ts';
import type { Invoice } from '#core/records/invoice.ts';
import { getInvoice, setInvoiceNote } from '#core/services/invoices.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { contestedText } from '#ui/forms/contestedText.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { InvoiceFacts } from './InvoiceFacts.tsx';

interface InvoiceNoteModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly invoice: Invoice;
  /** Gets what has changed of the invoice, once the server has it. */
  readonly onUpdateItem: (changed: Partial<Invoice>) => void;
}

/** Asks what to remember of an invoice. */
export function InvoiceNoteModal({ isOpen, ...props }: InvoiceNoteModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <NoteDialog {...props} />
    </FadeOut>
  );
}

const PARTS: readonly FormPart<{ readonly note: string }>[] = [{ label: 'Invoice Notes', fields: ['note'] }];

function NoteDialog({ onClose, invoice, onUpdateItem }: Omit<InvoiceNoteModalProps, 'isOpen'>) {
  // An invoice without a note counts as one with an empty text. It is read from the prop at each
  // render, so it follows what the opener takes in from onUpdateItem.
  const stored = { note: invoice.note ?? '' };
  const [{ note }, change, draft] = useFormDraft('Invoice note', stored, { of: invoice.id, parts: PARTS });

  const save = async () => {
    const loaded = await getInvoice(invoice.invoice_id);
    if (!loaded.success) return explained(loaded);
    const present = loaded.invoice.note ?? '';
    // Opened with "A" and typed "B": if the server now has "C", saving stops. If it still has "A",
    // or already has "B", nothing of anyone else's is lost and it goes on.
    if (present !== stored.note && present !== note) {
      // Hands the newer note to the opener, so that it becomes the stored one and saving once more
      // can replace it knowingly.
      onUpdateItem({ note: present });
      return { errors: { note: contestedText(present) } };
    }
    const answer = await setInvoiceNote(invoice.id, note);
    if (!answer.success) return explained(answer);
    // Dropped just after the server has accepted the note: a failed save keeps the typed text.
    draft.forget();
    onUpdateItem({ note });
    onClose();
    toastSuccess('Update invoice note successfully.');
  };
  return (
    <FormDialog
      title="Inovoice Note"
      className="w-[560px]"
      isChanged={note !== stored.note}
      draft={draft}
      onClose={onClose}
      save={save}
      failureText="Failed to update note."
    >
      <div className="rounded-card bg-fill px-4 py-3">
        <InvoiceFacts invoice={invoice} />
      </div>
      <TextField
        name="note"
        label="Invoice Notes"
        required
        rows={3}
        isFocused
        value={note}
        onChange={(text) => change({ note: text })}
      />
    </FormDialog>
  );
}
