import { EditField } from '#ui/forms/EditField.tsx';

interface TagFieldProps {
  readonly label: string;
  /** The title that it has. */
  readonly title: string;
  /** Pixels. */
  readonly width: number;
  readonly isValid: (title: string) => boolean;
  readonly onSave: (title: string) => void;
  readonly onClose: (hadFocus: boolean) => void;
}

/** The title of a tag under edit. Enter and leaving the field save it, Escape and what can be no title leave all as it was. */
export function TagField({ label, title, width, isValid, onSave, onClose }: TagFieldProps) {
  return (
    <EditField
      label={label}
      value={title}
      text={title}
      read={(typed) => (isValid(typed) ? typed : undefined)}
      save={async (typed) => onSave(typed)}
      onClose={onClose}
    >
      {(typed, onText) => (
        <input
          className="tlm-form-input input-sm"
          style={{ width }}
          aria-label={label}
          value={typed}
          onChange={(event) => onText(event.target.value)}
        />
      )}
    </EditField>
  );
}
