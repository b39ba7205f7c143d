/*
 * Draws one entry of the workflow list, either as a box with its handle and buttons or, while it
 * is edited, as a form in the same place. Which of the two is shown depends on `typed` alone,
 * which comes from the parent. Every change goes up through `edit` as a step from one
 * `EditedStatuses` to the next, so the line never holds workflow data itself. `StatusBox` is
 * separate because the list also draws it for the entry being dragged.
 */
import { Eye, EyeOff, GripVertical, Pencil, Trash2 } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { tintOf } from '#core/lib/colors.ts';
import type { StatusRow } from '#core/records/task.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { oncePerPress } from '#ui/keyboard/oncePerPress.ts';
import { useSortableEntry } from '#ui/lists/useSortableEntry.ts';
import { bringIntoView } from '#ui/overlay/bringIntoView.ts';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { confirmStatus, type EditedStatuses, removeStatus, type StatusChanges, typeStatus } from './editedStatuses.ts';
import { StatusFields } from './StatusFields.tsx';

interface StatusLineProps {
  readonly status: StatusRow;
  /** What stands in its fields; none while it isn't edited. */
  readonly typed: StatusChanges | undefined;
  /**
   * Takes a function rather than a finished value, so that a step builds on the workflow as it is
   * when the step runs.
   */
  readonly edit: (step: (now: EditedStatuses) => EditedStatuses) => void;
  readonly isDark: boolean;
  /** Nothing can be moved while something is edited or saved. */
  readonly isFixed: boolean;
  readonly isNew: boolean;
}

/** A status of the workflow, to be moved by its handle, edited in its place, or removed. */
export function StatusLine({ status, typed, edit, isDark, isFixed, isNew }: StatusLineProps) {
  const { title, value } = status;
  // The entry is known to the sorting by its value, which therefore has to be unique in the list.
  const { entry, handle } = useSortableEntry(value, isFixed);
  // The list item takes the ref and the style, since it is what moves. The remaining props go to
  // the grip button, so that dragging starts there and not from the buttons beside it.
  const { ref, style, ...drag } = entry;
  // Tells a pencil button that comes back after an edit from one that is there at first: only the
  // former takes the focus, which would otherwise be lost with the form's fields.
  const [wasEdited, setWasEdited] = useState(false);
  // Both ways out of the form pass through here. Confirming merges what was typed into the row,
  // while cancelling drops it; either removes the entry from `typed`, and so the box returns.
  const end = (step: typeof confirmStatus) => {
    setWasEdited(true);
    edit((now) => step(now, value));
  };
  return (
    <li ref={ref} style={style}>
      {typed ? (
        <StatusFields
          status={{ ...status, ...typed }}
          isDark={isDark}
          onChange={(changes) => edit((now) => typeStatus(now, value, changes))}
          onConfirm={() => end(confirmStatus)}
          onCancel={() => end((now) => typeStatus(now, value, undefined))}
        />
      ) : (
        <StatusBox
          ref={isNew ? bringIntoView : undefined}
          status={status}
          isDark={isDark}
          grip={
            <button
              type="button"
              {...handle}
              {...drag}
              style={isFixed ? undefined : handle.style}
              disabled={isFixed}
              aria-label={`Move ${title}`}
              className="tlm-target text-field disabled:opacity-50"
            >
              <GripVertical className="tlm-i tlm-i-14" />
            </button>
          }
        >
          <IconButton
            ref={wasEdited ? takeFocus : undefined}
            Icon={Pencil}
            label="Edit"
            subject={title}
            size="md"
            className="text-ink-3"
            {...oncePerPress(() => edit((now) => typeStatus(now, value, {})))}
          />
          <IconButton
            Icon={Trash2}
            label="Delete"
            subject={title}
            size="md"
            className="text-ink-3"
            {...oncePerPress(() => edit((now) => removeStatus(now, value)))}
          />
        </StatusBox>
      )}
    </li>
  );
}

interface StatusBoxProps extends Pick<StatusLineProps, 'status' | 'isDark'> {
  readonly ref?: ((element: HTMLElement | null) => void) | undefined;
  /**
   * When left out, a plain icon stands in its place, as for the copy in the hand, which needs no
   * working button.
   */
  readonly grip?: ReactNode;
  readonly children?: ReactNode;
}

/** How a status looks in the list and in the hand. */
export function StatusBox({
  ref,
  status: { title, color, visible, bucket },
  isDark,
  grip = <GripVertical className="tlm-i tlm-i-14 text-field" />,
  children,
}: StatusBoxProps) {
  const tint = tintOf(color, isDark);
  // The icon's variable has a capital because JSX would take a lowercase name for an HTML element.
  const [Sign, sign] = visible ? [Eye, 'Visible'] : [EyeOff, 'Hidden'];
  return (
    <div
      ref={ref}
      className="flex min-h-10.5 items-center gap-2.5 rounded-control py-1 pr-1.5 pl-2"
      style={{ backgroundColor: tint.backgroundColor }}
    >
      {grip}
      <b className="min-w-0 truncate font-medium" style={{ color: tint.color }} title={title}>
        {title}
      </b>
      <span role="img" aria-label={sign} title={sign} className="text-ink-3">
        <Sign className="tlm-i tlm-i-14" />
      </span>
      <small className="mr-auto text-10 font-semibold tracking-[.05em] text-ink-2 uppercase">
        {bucket || 'uncategorized'}
      </small>
      {children}
    </div>
  );
}
