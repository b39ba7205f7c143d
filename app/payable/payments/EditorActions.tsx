import { Check, X } from 'lucide-react';
import { useContext } from 'react';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { EDITOR_FORM } from './EditedCell.tsx';
import { PaymentEditorContext } from './paymentEditorContext.ts';

/** Saves the payment that is being corrected, or leaves it as it was. */
export function EditorActions() {
  const { save, cancel, isSaving } = useContext(PaymentEditorContext)!;
  return (
    <form id={EDITOR_FORM} noValidate aria-busy={isSaving} className="-my-1 flex justify-end" onSubmit={save}>
      <span className="relative inline-flex">
        {/* It stays there while it saves: who has pressed it by the keyboard may have to press it again. */}
        <IconButton
          Icon={Check}
          type="submit"
          label="Save"
          className={`btn-sm ${isSaving ? 'text-transparent' : 'text-ink-3'}`}
        />
        {isSaving && (
          <span className="absolute inset-0 grid place-items-center">
            <Spinner size="sm" />
          </span>
        )}
      </span>
      <IconButton Icon={X} label="Cancel" onClick={cancel} />
    </form>
  );
}
