/*
 * Draws the milestones of a form as editable rows, with a button to add one and a single line for
 * errors. The parent owns the list: edits, additions and removals go up through onChange as a new
 * array and come back as props. Kept here are just the row to focus and the row whose amount is
 * being typed. A removed row that held something can be put back from a toast.
 */
import { Plus, Trash2 } from 'lucide-react';
import { useId, useRef, useState } from 'react';
import { FieldError } from '#ui/forms/FieldError.tsx';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastUndoable } from '#ui/toasts/toasts.ts';
import { NumberInput } from '../../presentation/NumberInput.tsx';
import { ContractTypeInput } from '../ContractTypeInput.tsx';
import { BLANK_MILESTONE, findAmountError, type Milestone } from './milestones.ts';

interface MilestoneRowsProps {
  /**
   * Treated as unchangeable: toSpliced, with and spread make copies, so the parent can compare old
   * and new.
   */
  readonly milestones: readonly Milestone[];
  readonly onChange: (milestones: readonly Milestone[]) => void;
}

/**
 * Both the label and the tooltip of the date, which has no visible caption.
 */
const DAY = 'Expected delivery / billing date';

/** The milestones to agree on, one in each row. */
export function MilestoneRows({ milestones, onChange }: MilestoneRowsProps) {
  // Place of the row added last. Rows are keyed by place, so a new one mounts fresh and takes the
  // focus then.
  const [focused, setFocused] = useState<number>();
  const [typedAt, setTypedAt] = useState<number>(); // nobody is told of an error while they type
  const errorId = useId();
  // Checked anew on each render, one entry per row. The row being typed in counts as correct until
  // its field is left, so "87." on the way to "87.50" raises nothing.
  const errors = milestones.map((milestone, at) => (at === typedAt ? undefined : findAmountError(milestone)));
  // One message serves all rows: the first error is shown, and each faulty row points to it by the
  // same id.
  const error = errors.find(Boolean);
  const addButton = useRef<HTMLButtonElement>(null);
  const signalUntilLeft = useSignalUntilLeft();

  // Undo may come long after the removal, when other rows have changed, so it has to work on the
  // rows of that moment and not on those of the removal. If the list has become shorter than the
  // old place, toSpliced puts the row at the end.
  const putBack = useSteadyCallback((at: number, milestone: Milestone) =>
    onChange(milestones.toSpliced(at, 0, milestone)),
  );
  // Takes the row out of the list but keeps its content for Undo, so it must be read before
  // onChange.
  const remove = (at: number) => {
    const milestone = milestones[at]!;
    addButton.current!.focus(); // the button that was pressed goes away
    onChange(milestones.toSpliced(at, 1));
    // A row without name, amount and date is not worth an Undo. A type chosen on its own does not
    // count.
    if (!milestone.name && !milestone.amount && !milestone.end_date) return;
    toastUndoable('Milestone removed', () => putBack(at, milestone), { signal: signalUntilLeft() });
  };

  return (
    <div>
      {milestones.map((milestone, at) => (
        <MilestoneRow
          key={at}
          number={at + 1}
          milestone={milestone}
          isFocused={at === focused}
          errorId={errors[at] && errorId}
          onChange={(fields) => {
            // Compared with undefined, so that clearing the amount counts as typing too.
            if (fields.amount !== undefined) setTypedAt(at);
            onChange(milestones.with(at, { ...milestone, ...fields }));
          }}
          onLeaveAmount={() => setTypedAt(undefined)}
          onRemove={milestones.length > 1 ? () => remove(at) : undefined}
        />
      ))}
      {/* In a line that is there already: what moved under a press would lose its click. */}
      <div className="-ml-3 flex items-center justify-between gap-2">
        <button
          ref={addButton}
          type="button"
          className="tlm-btn btn-ghost"
          onClick={() => {
            // The length before adding is the place of the new row: with two rows it is 2, the
            // third.
            setFocused(milestones.length);
            onChange([...milestones, BLANK_MILESTONE]);
          }}
        >
          <Plus className="tlm-i tlm-i-14" /> Add milestone
        </button>
        <FieldError id={errorId} text={error} />
      </div>
    </div>
  );
}

interface MilestoneRowProps {
  readonly number: number;
  readonly milestone: Milestone;
  /** Takes the focus at first. */
  readonly isFocused: boolean;
  /** Of what is wrong with its amount. */
  readonly errorId: string | undefined;
  /**
   * Takes just the changed fields; the list lays them over the milestone.
   */
  readonly onChange: (fields: Partial<Milestone>) => void;
  /**
   * Ends the grace for typing, after which an error in the amount may show.
   */
  readonly onLeaveAmount: () => void;
  /** None for the last row left. */
  readonly onRemove: (() => void) | undefined;
}

/**
 * Holds no state, so after a removal the rows that remain simply show the values that moved up to
 * their place. The group is named after the milestone, or "Milestone 2" while the name is blank.
 */
function MilestoneRow(props: MilestoneRowProps) {
  const { number, milestone, isFocused, errorId, onChange, onLeaveAmount, onRemove } = props;
  const { name, type, amount, end_date } = milestone;
  // Such a milestone has no amount to agree on. The field is emptied and locked on screen only:
  // the typed amount stays in the milestone and is back when another type is chosen.
  const isAtCost = type === 'at_cost';
  return (
    <fieldset
      aria-label={name.trim() || `Milestone ${number}`}
      className="mb-2 grid grid-cols-[minmax(0,1fr)_128px_112px_150px_32px] items-start gap-2 max-md:mb-3 max-md:grid-cols-[1fr_1fr_40px] max-md:border-b max-md:border-line max-md:pb-3"
    >
      <TextInput
        size="sm"
        className="max-md:col-span-2"
        aria-label="Name"
        placeholder={`Milestone ${number}`}
        autoComplete="off"
        isFocused={isFocused}
        value={name}
        onChange={({ target }) => onChange({ name: target.value })}
      />
      <ContractTypeInput
        size="sm"
        className="max-md:order-1"
        aria-label="Type"
        value={type}
        onChange={(next) => onChange({ type: next })}
      />
      <div data-field="amount" className="flex min-h-8 flex-col justify-center max-md:order-1 max-md:col-span-2">
        <NumberInput
          kind="clientRate"
          size="sm"
          className="text-right"
          aria-label="Amount"
          aria-invalid={errorId !== undefined}
          aria-describedby={errorId}
          placeholder={isAtCost ? 'n/a' : 'Amount'}
          disabled={isAtCost}
          value={isAtCost ? '' : amount}
          onChange={(typed) => onChange({ amount: typed })}
          onBlur={onLeaveAmount}
        />
      </div>
      <TextInput
        type="date"
        size="sm"
        className="max-md:order-2 max-md:col-span-full"
        aria-label={DAY}
        title={DAY}
        value={end_date}
        onChange={({ target }) => onChange({ end_date: target.value })}
      />
      <IconButton Icon={Trash2} size="md" label="Remove milestone" disabled={!onRemove} onClick={onRemove} />
    </fieldset>
  );
}
