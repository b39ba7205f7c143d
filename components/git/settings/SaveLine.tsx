import { Save } from 'lucide-react';

interface SaveLineProps {
  readonly label: string;
  readonly isSaving: boolean;
  /** Something typed is not kept yet, maybe since an earlier visit. */
  readonly isUnsaved: boolean;
  /** Another form of the page has the main action. */
  readonly isSecond?: boolean;
}

/** The end of a form of settings. */
export function SaveLine({ label, isSaving, isUnsaved, isSecond = false }: SaveLineProps) {
  return (
    <div className="flex items-center justify-end gap-3">
      {isUnsaved && <span className="text-12 text-ink-3">Not saved yet</span>}
      <button type="submit" className={`tlm-btn ${isSecond ? 'btn-secondary' : 'btn-primary'}`} aria-busy={isSaving}>
        <Save className="tlm-i" />
        {label}
      </button>
    </div>
  );
}
