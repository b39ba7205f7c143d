import type { ReactNode } from 'react';
import { Spinner } from '#ui/loading/Spinner.tsx';

interface SaveFootProps {
  /** The form that "Save" sends; none while there is nothing to save. */
  readonly formId: string | undefined;
  readonly isSaving: boolean;
  /** While something else is done with the timer. */
  readonly disabled?: boolean;
  readonly onCancel: () => void;
  /** Stands at the left. */
  readonly children?: ReactNode;
}

/** The buttons below the form of a timer. */
export function SaveFoot({ formId, isSaving, disabled = isSaving, onCancel, children }: SaveFootProps) {
  return (
    <div className="tlm-dialog-foot">
      {children}
      <button type="button" className="tlm-btn btn-secondary" disabled={disabled} onClick={onCancel}>
        Cancel
      </button>
      {formId && (
        <button
          type="submit"
          form={formId}
          className="tlm-btn btn-primary min-w-16"
          disabled={disabled}
          aria-busy={isSaving}
        >
          {isSaving ? <Spinner /> : 'Save'}
        </button>
      )}
    </div>
  );
}
