/*
 * Draws the head of the lead's dialog: the title, the person, a button that switches editing and
 * one that closes. Whether the fields are being edited is kept by the caller, and this only asks
 * for a change. While the lead isn't known, a plain “Lead” stands as the title and there is
 * nothing to edit, but closing still works.
 */
import { Check, Pencil, X } from 'lucide-react';
import { leadPerson, leadTitle } from '#core/crm/leadName.ts';
import type { Lead } from '#core/records/lead.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';

interface LeadHeadProps {
  /** None while it isn't known. */
  readonly lead: Lead | undefined;
  readonly isEditing: boolean;
  /**
   * Gets the state that is wanted next: true from “Edit”, false from “Done”.
   */
  readonly onEdit: (isEditing: boolean) => void;
  readonly onClose: () => void;
}

/** Who is open, and the way to their fields. */
export function LeadHead({ lead, isEditing, onEdit, onClose }: LeadHeadProps) {
  const Icon = isEditing ? Check : Pencil;
  return (
    <div className="tlm-dialog-head h-auto min-h-15 border-b-0 max-md:py-1.5">
      <div className="flex min-w-0 flex-1 items-baseline gap-2 max-md:flex-col max-md:gap-0">
        <h2 className="max-w-full text-20 max-md:line-clamp-2 max-md:text-16 max-md:wrap-anywhere md:truncate">
          {lead ? leadTitle(lead, 'Lead') : 'Lead'}
        </h2>
        <small className="max-w-full min-w-0 truncate text-13 font-normal text-ink-3 empty:hidden">
          {lead && leadPerson(lead)}
        </small>
      </div>
      {lead && (
        <button
          type="button"
          className={`tlm-btn ${isEditing ? 'btn-secondary' : 'btn-ghost'}`}
          onClick={() => onEdit(!isEditing)}
        >
          <Icon className="tlm-i" />
          {isEditing ? 'Done' : 'Edit'}
        </button>
      )}
      <IconButton size="md" Icon={X} label="Close" onClick={onClose} />
    </div>
  );
}
