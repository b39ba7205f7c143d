/*
 * Draws one open commitment either as a row, with a done button, text, due line and menu, or as
 * the edit form in place of that row. Local state decides which of the two shows, and it starts
 * from whether a form draft is kept for this id. Changes leave through callbacks from the parent,
 * so nothing is saved here. The element id that `rowId` builds also lets the selection code scroll
 * to the row and test whether it is in view.
 */
import { Ban, Check, ListPlus, Pencil, Trash2 } from 'lucide-react';
import { memo, type MouseEvent, useState } from 'react';
import { useIsOwnCommitment } from '#core/commitments/useIsOwnCommitment.ts';
import type { Commitment } from '#core/records/planning.ts';
import type { updateCommitment } from '#core/services/commitments.ts';
import { hasFormDraft } from '#ui/forms/useFormDraft.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { CommitmentText } from '../text/CommitmentText.tsx';
import { useOtherParty } from '../useOtherParty.ts';
import { ChatLink } from './ChatLink.tsx';
import { CommitmentEditForm, EDIT_COMMITMENT } from './CommitmentEditForm.tsx';
import { DueLine } from './DueLine.tsx';
import { RowMenu } from './RowMenu.tsx';

/**
 * Taken from the signature of `updateCommitment`, so the type follows when the service accepts
 * other fields.
 */
export type CommitmentChanges = Parameters<typeof updateCommitment>[1];
type Act = (commitment: Commitment) => void;

interface CommitmentRowProps {
  readonly commitment: Commitment;
  readonly isOverdue: boolean;
  readonly isSelected: boolean;
  readonly onSelect: Act;
  readonly onDone: Act;
  readonly onDelete: Act;
  readonly onMissed: Act;
  /** Makes a task of it. */
  readonly onPromote: Act;
  /** Says whether it was saved. */
  readonly onEdit: (commitment: Commitment, changes: CommitmentChanges) => Promise<boolean>;
}

/** Of the row's element. */
export const rowId = (id: Commitment['id']) => `commitment-${id}`;

/** An open commitment. Keep the functions the same, so that no other row is drawn again. */
export const CommitmentRow = memo(function CommitmentRow({
  commitment,
  isOverdue,
  isSelected,
  onSelect,
  onDone,
  onDelete,
  onMissed,
  onPromote,
  onEdit,
}: CommitmentRowProps) {
  const { id, description, due_date, task_id } = commitment;
  const other = useOtherParty(commitment);
  // The hook hands back a predicate. Editing, promoting and deleting hang on its answer, while
  // marking as done or missed is offered whoever made the commitment.
  const isOwn = useIsOwnCommitment()(commitment);
  /** Again: what was typed at an earlier opening of the drawer is back. */
  const [editing, setEditing] = useState<'anew' | 'again' | undefined>(() =>
    hasFormDraft(EDIT_COMMITMENT, id) ? 'again' : undefined,
  );
  /** Back from editing. The list's own keys would take what is typed on, such as Backspace, for theirs. */
  const [isBack, setIsBack] = useState(false);
  // This early return has to stay below the hooks of this component, or switching between row and
  // form would change their number from one render to the next.
  if (editing) {
    return (
      <CommitmentEditForm
        commitment={commitment}
        onSave={(changes) => onEdit(commitment, changes)}
        isFocused={editing === 'anew'}
        onClose={(hadFocus) => {
          // Both states are set together, so the row comes back with a newly mounted menu button
          // whose `isFocused` is already right. It takes the focus only if the form had it.
          setEditing(undefined);
          setIsBack(hadFocus);
        }}
      />
    );
  }
  const finish = (event: MouseEvent) => {
    // The button lies inside the row, whose own click selects. Without this, a click on the button
    // would also select the commitment and move the focus to the list area.
    event.stopPropagation();
    onDone(commitment);
  };
  // Overdue and selected are independent, so a row can carry both the tint and the outline. An
  // overdue row keeps its tint under the pointer instead of the hover fill.
  const look = isOverdue ? 'bg-danger-tint shadow-[inset_3px_0_var(--tlm-danger)]' : 'hover:bg-fill';
  const ring = isSelected ? 'outline-2 -outline-offset-2 outline-primary-ink' : '';
  return (
    <div
      id={rowId(id)}
      role="presentation"
      className={`group relative flex gap-2.5 rounded-control py-2 pr-2 pl-2.5 ${look} ${ring}`}
      onClick={() => onSelect(commitment)}
    >
      <HoverTooltip text="Mark as done (Space)" className="inline-flex self-start">
        <button
          ref={passFocusOn}
          type="button"
          className="tlm-target mt-px grid size-4.5 place-items-center rounded-[5px] border-[1.5px] border-field bg-surface text-transparent hover:text-success-ink pointer-coarse:size-5.5"
          aria-label="Mark as done"
          aria-describedby={`${rowId(id)}-text`}
          onClick={finish}
        >
          <Check className="tlm-i tlm-i-14" />
        </button>
      </HoverTooltip>
      <div className="min-w-0 flex-1 wrap-anywhere">
        <div id={`${rowId(id)}-text`} className="pr-5">
          <CommitmentText description={description} className="whitespace-pre-line" />
        </div>
        {(other || due_date) && (
          <div className="mt-0.5 flex flex-wrap items-center gap-x-2.5 gap-y-1 text-11 text-ink-3">
            {other && <ChatLink {...other} />}
            <DueLine due={due_date} isOverdue={isOverdue} />
          </div>
        )}
      </div>
      <RowMenu
        description={description}
        isShown={isSelected}
        isFocused={isBack}
        entries={[
          isOwn && { Icon: Pencil, label: 'Edit', onPick: () => setEditing('anew') },
          isOwn && !task_id && { Icon: ListPlus, label: 'Make it a task', onPick: () => onPromote(commitment) },
          { Icon: Ban, label: 'Mark as missed', onPick: () => onMissed(commitment) },
          'rule',
          isOwn && { Icon: Trash2, label: 'Delete', isDanger: true, onPick: () => onDelete(commitment) },
        ]}
      />
    </div>
  );
});
