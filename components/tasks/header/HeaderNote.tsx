/*
 * Ties the note field to useTypedText, which holds the text: typing goes to type, leaving the
 * field calls save, and a read-only task keeps its note readable.
 */
import { NoteField } from '../controls/NoteField.tsx';
import { useTypedText } from './useTypedText.ts';

export function HeaderNote({ className = '' }: { readonly className?: string }) {
  const { text, isReadOnly, type, save } = useTypedText('note');
  return (
    <NoteField
      className={`tlm-quiet-input tlm-scrollbar bg-fill px-3 py-2 ${className}`}
      rows={2}
      placeholder="Note"
      aria-label="Note"
      value={text}
      readOnly={isReadOnly}
      onChange={({ target }) => type(target.value)}
      onBlur={save}
    />
  );
}
