/*
 * Draws the label, the badge and the Edit and Delete buttons at the top of a login's or a note's
 * card. It holds no state: the rows hand it their entry's values and pass on the two callbacks
 * that they were given.
 */
import { Lock, Pencil, Trash } from 'lucide-react';
import { IconButton } from '#ui/forms/IconButton.tsx';

interface EntryHeadProps {
  readonly label: string;
  readonly isPersonal: boolean;
  /**
   * The login row leaves this out, so it falls back to false and no lock is drawn.
   */
  readonly isSealed?: boolean;
  readonly onEdit: () => void;
  readonly onDelete: () => void;
}

/** The first line of a login or note. */
export function EntryHead({ label, isPersonal, isSealed = false, onEdit, onDelete }: EntryHeadProps) {
  return (
    <div className="flex min-h-8 items-start gap-2">
      <h4 className="my-1.5 min-w-0 font-semibold wrap-anywhere">
        {label || <span className="font-normal text-ink-3">untitled</span>}
      </h4>
      {isSealed && <Lock className="tlm-i tlm-i-14 mt-2 text-ink-3" role="img" aria-label="Encrypted" />}
      <span className={`tlm-badge mt-1.75 h-4.5 ${isPersonal ? 'badge-info' : ''}`}>
        {isPersonal ? 'Personal' : 'Shared'}
      </span>
      <span className="mt-1 ml-auto flex pointer-coarse:mt-0 pointer-coarse:gap-2">
        <IconButton Icon={Pencil} label="Edit" subject={label} onClick={onEdit} />
        <IconButton Icon={Trash} label="Delete" subject={label} onClick={onDelete} />
      </span>
    </div>
  );
}
