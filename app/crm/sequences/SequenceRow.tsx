/*
 * Shows one sequence in the list, with its name editable in place, the number of its steps and a
 * badge if it sends e-mails. Whether it is open and how it is deleted are up to the parent; only
 * renaming is carried out here.
 */
import { ChevronDown, ChevronRight, Trash2 } from 'lucide-react';
import type { Cadence } from '#core/records/lead.ts';
import { updateCadence } from '#core/services/sequences.ts';
import { EditableCell } from '#ui/forms/EditableCell.tsx';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface SequenceRowProps {
  readonly sequence: Cadence;
  readonly isOpen: boolean;
  readonly onToggle: () => void;
  readonly onDelete: () => void;
  readonly reload: () => Promise<void>;
}

export function SequenceRow({ sequence, isOpen, onToggle, onDelete, reload }: SequenceRowProps) {
  // `steps` is null when they couldn't be read, and then no count appears. An empty array is
  // truthy, so it does show “0 steps”.
  const { id, name, steps, sends_automatically: isSending } = sequence;

  // Hands a failed answer back to the cell, which has the text for it, and undefined on success.
  // The reload is awaited first, so the save isn't over before the list has been asked for again.
  // The cell's `read` turns text of nothing but spaces into undefined and leaves other text
  // untrimmed.
  async function rename(wanted: string) {
    const answer = await updateCadence(id, { name: wanted });
    if (!answer.success) return answer;
    await reload();
    return undefined;
  }

  return (
    <li className={`-ml-2 flex items-start gap-1 rounded-control px-1 py-1.5 ${isOpen ? 'bg-primary-tint' : ''}`}>
      <IconButton
        Icon={isOpen ? ChevronDown : ChevronRight}
        label={isOpen ? 'Collapse' : 'Expand'}
        subject={name}
        aria-expanded={isOpen}
        onClick={onToggle}
      />
      <div className="flex min-w-0 flex-1 flex-col gap-0.5">
        <EditableCell
          label="Name"
          value={name}
          text={name}
          className="tlm-quiet-input font-medium text-ink pointer-coarse:min-h-8"
          read={(text) => (text.trim() ? text : undefined)}
          save={rename}
          failureText="Couldn't rename that"
        />
        <div className="flex flex-wrap items-center gap-2 pl-2 text-12 text-ink-3">
          {steps && `${steps.length} ${steps.length === 1 ? 'step' : 'steps'}`}
          {isSending && (
            <HoverTooltip text="The email steps in this sequence send on their own. Calls and messages still land on your list.">
              <span className="tlm-badge badge-primary">Sends emails</span>
            </HoverTooltip>
          )}
        </div>
      </div>
      <IconButton Icon={Trash2} label="Delete sequence" subject={name} onClick={onDelete} />
    </li>
  );
}
