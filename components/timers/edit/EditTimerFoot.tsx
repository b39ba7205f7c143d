import { Trash2 } from 'lucide-react';
import { Spinner } from '../../forms/Spinner.tsx';
import { SaveFoot } from '../form/SaveFoot.tsx';

interface EditTimerFootProps {
  /** The form that "Save" sends; none while there is nothing to save or delete. */
  readonly formId: string | undefined;
  readonly busyWith: 'saving' | 'deleting' | undefined;
  readonly onCancel: () => void;
  readonly onDelete: () => void;
}

/** The buttons below the form of a timer. */
export function EditTimerFoot({ formId, busyWith, onCancel, onDelete }: EditTimerFootProps) {
  const isBusy = busyWith !== undefined;
  return (
    <SaveFoot formId={formId} isSaving={busyWith === 'saving'} disabled={isBusy} onCancel={onCancel}>
      {formId && (
        <button
          type="button"
          className="tlm-btn btn-ghost mr-auto text-danger-ink"
          disabled={isBusy}
          aria-busy={busyWith === 'deleting'}
          onClick={onDelete}
        >
          {busyWith === 'deleting' ? <Spinner color="danger" /> : <Trash2 className="tlm-i" />}
          Delete
        </button>
      )}
    </SaveFoot>
  );
}
