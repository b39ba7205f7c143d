/*
 * Wraps a colour picker in a form field, with room for something in front of it, and hands each
 * choice to the caller, who holds the colour.
 */
import type { ReactNode } from 'react';
import { DEFAULT_USER_COLOR } from '#core/lib/colors.ts';
import { ColorPicker } from '#ui/forms/ColorPicker.tsx';
import { FormField } from '#ui/forms/FormField.tsx';

interface AvatarColorFieldProps {
  readonly label: string;
  readonly hint: string;
  /** None before there is a name. */
  readonly color: string;
  readonly onChoose: (color: string) => void;
  /** Stands before it. */
  readonly children?: ReactNode;
}

/** The colour behind somebody's initials. */
export function AvatarColorField({ label, hint, color, onChoose, children }: AvatarColorFieldProps) {
  // With an empty `color` the picker shows the default one, while the field itself still gets the
  // empty value. The default is only displayed; `onChoose` isn't called for it.
  return (
    <FormField name="color" label={label} hint={hint} value={color}>
      {(control) => (
        <span className="flex items-center gap-3">
          {children}
          <ColorPicker {...control} value={color || DEFAULT_USER_COLOR} onChange={onChoose} />
        </span>
      )}
    </FormField>
  );
}
