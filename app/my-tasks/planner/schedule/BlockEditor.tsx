/*
 * Shows one time block in a dialog and reports each accepted change at once, so there is nothing
 * to save and closing discards nothing. The block belongs to the caller and comes back through
 * props; only the label and a half-typed time are held here. `TimeField` turns text into minutes
 * since midnight, and `BlockEditor` decides whether these fit the other end of the block. The
 * buttons for a timer or a commitment close the dialog before they hand over.
 */
import { Play, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { commitmentIdOf, type PlanItem } from '#core/planning/resolvePlanItem.ts';
import type { TimeBlock } from '#core/records/planning.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { formatHHMM, MIDNIGHT, parseHHMM } from './clockTimes.ts';
import { type TimerRequest, timerRequestOf } from './timerRequest.ts';

interface BlockEditorProps {
  readonly block: TimeBlock;
  /** Elsewhere, since the editor was opened. */
  readonly wasMoved?: boolean;
  /**
   * Undefined for a free block, which has no plan entry.
   */
  readonly item: PlanItem | undefined;
  /** Gets the whole block at each change. */
  readonly onChange: (block: TimeBlock) => void;
  readonly onDelete: () => void;
  readonly onClose: () => void;
  /**
   * Without it the button for the timer is not shown.
   */
  readonly onStartTimer?: (request: TimerRequest) => void;
  /** Gets the id of the plan entry. */
  readonly onEditCommitment?: (entryId: string) => void;
}

/** What somebody does in a block, and when. */
export function BlockEditor({
  block,
  wasMoved = false,
  item,
  onChange,
  onDelete,
  onClose,
  onStartTimer,
  onEditCommitment,
}: BlockEditorProps) {
  const { taskId, startMin, endMin } = block;
  // Read once, when the dialog opens, so a later change from elsewhere does not overwrite the
  // words being typed. A title borrowed from the item is only displayed; it becomes the block's
  // label once somebody types.
  const [label, setLabel] = useState(block.label || item?.title || '');
  const timer = timerRequestOf(block, item);
  // In minutes: from 560 to 1440 is 880, shown as 14h 40m.
  const length = endMin - startMin;
  return (
    <Dialog
      name="Time block"
      className="w-60 gap-2 p-3 pointer-coarse:w-66"
      backdrop="flex items-center justify-center"
      onClose={onClose}
    >
      <TextInput
        size="sm"
        isFocused
        aria-label="What are you doing?"
        placeholder="What are you doing?"
        value={label}
        onFocus={({ target }) => !block.label && target.select()}
        onKeyDown={(event) => {
          // While text is being composed with an input method, Enter confirms the characters and
          // must not close the dialog.
          if (event.key !== 'Enter' || isComposing(event.nativeEvent)) return;
          event.preventDefault(); // or it would press the block, which gets the focus back
          onClose();
        }}
        onChange={({ target }) => {
          setLabel(target.value);
          // Spreads the block as it is now, so times changed elsewhere in the meantime survive the
          // next letter.
          onChange({ ...block, label: target.value });
        }}
      />
      <div className="mb-1 flex items-center gap-1.5 text-12 text-ink-3">
        <TimeField
          name="Start"
          minutes={startMin}
          onChange={(start) => start < endMin && onChange({ ...block, startMin: start })}
        />
        –
        <TimeField
          name="End"
          minutes={endMin}
          onChange={(end) => (end || MIDNIGHT) > startMin && onChange({ ...block, endMin: end || MIDNIGHT })}
        />
        <span className="flex-1 text-right">
          {Math.floor(length / 60)}h {length % 60}m
        </span>
      </div>
      <p role="status" className="text-12 text-warning-ink empty:-mt-2">
        {wasMoved && 'Moved elsewhere meanwhile'}
      </p>
      {taskId && onEditCommitment && commitmentIdOf(taskId) !== undefined && (
        <button
          type="button"
          className="tlm-btn btn-secondary"
          onClick={() => {
            onClose();
            onEditCommitment(taskId);
          }}
        >
          Edit commitment
        </button>
      )}
      <div className="flex items-center gap-2">
        {timer && onStartTimer && (
          <button
            type="button"
            className="tlm-btn btn-secondary"
            onClick={() => {
              onClose();
              onStartTimer(timer);
            }}
          >
            <Play className="tlm-i tlm-i-14" />
            Start Timer
          </button>
        )}
        <span className="ml-auto">
          <IconButton Icon={Trash2} label="Delete" onClick={onDelete} />
        </span>
        <button type="button" className="tlm-btn btn-primary" onClick={onClose}>
          Done
        </button>
      </div>
    </Dialog>
  );
}

interface TimeFieldProps {
  readonly name: string;
  readonly minutes: number;
  /**
   * Gets any time that could be read; the caller may ignore it. A start must lie before the end,
   * and an end after the start. An end of 0 is taken as `MIDNIGHT`, the close of the day, as it
   * could never come after a start.
   */
  readonly onChange: (minutes: number) => void;
}

/** A whole time counts as soon as it is typed, a shorter one when the field is left. What is refused goes back then. */
function TimeField({ name, minutes, onChange }: TimeFieldProps) {
  // Undefined while nobody is writing; the field then shows the block's own time.
  const [typed, setTyped] = useState<string>();
  const take = (text: string | undefined) => {
    const read = text === undefined ? undefined : parseHHMM(text);
    // Compared with undefined, since 0 is a valid time.
    if (read !== undefined) onChange(read);
  };
  const leave = () => {
    take(typed);
    // Forgetting the text brings back the block's time, whether the new one was accepted or not.
    // With a block from 9:00 to 10:00, an end of 8:30 is 510, not after 540, so the field returns
    // to 10:00. It also means that a blur after Enter has nothing left to take.
    setTyped(undefined);
  };
  return (
    <TextInput
      size="sm"
      className="w-16 px-2 text-center"
      aria-label={name}
      value={typed ?? formatHHMM(minutes)}
      onChange={({ target }) => {
        setTyped(target.value);
        // "09:20" is passed on with its last digit. "9:20" does not match and waits for Enter or
        // blur, as it could still be unfinished.
        if (/^\d\d:\d\d$/.test(target.value)) take(target.value);
      }}
      onBlur={leave}
      onKeyDown={({ key }) => key === 'Enter' && leave()}
    />
  );
}
