import { useState, type FocusEvent, type ReactNode } from 'react';
import { rowLabel } from '../lists/rowLabel.ts';
import { takeFocus } from '../overlay/takeFocus.ts';
import { EditField, type Editable } from './EditField.tsx';

interface EditableCellProps<Value> extends Editable<Value> {
  /** What it belongs to, where rows have the same texts. */
  readonly subject?: string | null;
  /**
   * Shown in place of the text, such as markup or an amount. The text is read out, and stands in the field: what others
   * must not see is hidden with the whole cell.
   */
  readonly content?: ReactNode;
  /** The look of the text. */
  readonly className?: string;
}

/** Text that turns into a field when it is pressed. Tab leads from an open field into the next. */
export function EditableCell<Value>({
  subject,
  content,
  className = 'tlm-quiet-input',
  ...editable
}: EditableCellProps<Value>) {
  const { label, text, placeholder = '—' } = editable;
  const [isOpen, setIsOpen] = useState(false);
  const [takesFocus, setTakesFocus] = useState(false);
  if (isOpen) {
    return (
      <EditField
        {...editable}
        onClose={(hadFocus) => {
          setIsOpen(false);
          setTakesFocus(hadFocus);
        }}
      />
    );
  }
  const onFocus = ({ relatedTarget }: FocusEvent) => relatedTarget?.closest('[data-edit-field]') && setIsOpen(true);
  return (
    <button
      ref={takesFocus ? takeFocus : undefined}
      type="button"
      className={className}
      aria-label={rowLabel(`${label} ${typeof content === 'string' ? content : text || placeholder}`, subject)}
      onClick={() => setIsOpen(true)}
      onFocus={onFocus}
      onBlur={() => setTakesFocus(false)}
      onKeyDown={(event) => event.repeat && event.preventDefault()} // the Enter that ended the editing
    >
      {text ? (content ?? text) : <span className="no-print text-ink-3">{placeholder}</span>}
    </button>
  );
}
