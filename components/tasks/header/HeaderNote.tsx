import { useOpenTask } from '../open/openTask.ts';
import { useTypedText } from './useTypedText.ts';

export function HeaderNote({ className = '' }: { readonly className?: string }) {
  const { isDeleted } = useOpenTask();
  const { text, type, save } = useTypedText('note');
  return (
    <textarea
      className={`tlm-quiet-input tlm-scrollbar bg-fill px-3 py-2 ${className}`}
      rows={2}
      placeholder="Note"
      aria-label="Note"
      value={text}
      readOnly={isDeleted}
      onChange={({ target }) => type(target.value)}
      onBlur={save}
    />
  );
}
