/*
 * Draws the form in which one status is edited. It keeps no state of its own: each field shows
 * what `status` holds and reports its change through `onChange`, and the parent hands the result
 * back as a new `status`. Submitting and cancelling are reported too, and the parent decides what
 * they do to the workflow.
 */
import { Check, Eye, EyeOff, X } from 'lucide-react';
import type { FormEvent, KeyboardEvent } from 'react';
import { STATUS_BUCKETS } from '#components/tasks/status/newStatus.ts';
import { colorNameToHex, tintOf } from '#core/lib/colors.ts';
import type { StatusRow } from '#core/records/task.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import type { StatusChanges } from './editedStatuses.ts';

interface StatusFieldsProps {
  /** As it is by now. */
  readonly status: StatusRow;
  readonly isDark: boolean;
  /**
   * Gets just the field that changed, such as `{ title: 'Working' }`, so the receiver has to merge
   * it with what was typed before.
   */
  readonly onChange: (changes: StatusChanges) => void;
  readonly onConfirm: () => void;
  readonly onCancel: () => void;
}

/** The browser's colour field takes six digits alone. */
const toHex = (color: string) => (/^#[\da-f]{6}$/i.test(color) ? color : colorNameToHex(color));

/** A status of the list while it is edited in its place. Enter confirms, Escape cancels. */
export function StatusFields({ status, isDark, onChange, onConfirm, onCancel }: StatusFieldsProps) {
  const { title, color, visible, bucket } = status;
  // Taken from the colour being edited, so the row shows a newly picked colour before it is
  // confirmed.
  const tint = tintOf(color, isDark);
  const confirm = (event: FormEvent) => {
    // Without this the browser would submit the form itself and load the page anew, which would
    // drop the edits in memory.
    event.preventDefault();
    onConfirm();
  };
  const onKeyDown = (event: KeyboardEvent) => {
    // An Escape pressed while an input method is composing text belongs to that composition and
    // must not throw away the whole edit.
    if (event.key !== 'Escape' || isComposing(event.nativeEvent)) return;
    // Keeps the key from handlers further out, so that one Escape ends this edit and nothing
    // around it.
    event.stopPropagation();
    onCancel();
  };
  return (
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- it hears the keys of its fields
    <form
      aria-label={`Edit ${title}`}
      className="flex flex-wrap items-center gap-2 rounded-control p-2 shadow-[inset_0_0_0_1.5px_var(--tlm-primary-ink)]"
      style={{ backgroundColor: tint.backgroundColor }}
      onSubmit={confirm}
      onKeyDown={onKeyDown}
    >
      <TextInput
        size="sm"
        isFocused
        aria-label="Title"
        className="w-55 max-md:w-full"
        style={{ color: tint.color }}
        value={title}
        onChange={(event) => onChange({ title: event.target.value })}
      />
      <IconButton
        Icon={visible ? Eye : EyeOff}
        label="Visible"
        tip={visible ? 'Visible' : 'Hidden'}
        size="md"
        aria-pressed={visible}
        onClick={() => onChange({ visible: !visible })}
      />
      <input
        type="color"
        aria-label="Color"
        className="tlm-color"
        value={toHex(color)}
        onChange={(event) => onChange({ color: event.target.value })}
      />
      <SelectInput
        size="sm"
        aria-label="Lifecycle bucket"
        className="mr-auto w-37.5"
        value={bucket ?? ''}
        onChange={(event) => onChange({ bucket: (event.target.value || null) as StatusRow['bucket'] })}
      >
        {STATUS_BUCKETS.map(([value, label]) => (
          <option key={value} value={value}>
            {label}
          </option>
        ))}
      </SelectInput>
      <IconButton type="submit" Icon={Check} label="Confirm" size="md" />
      <IconButton Icon={X} label="Cancel" size="md" onClick={onCancel} />
    </form>
  );
}
