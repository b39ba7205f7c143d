import { useState } from 'react';
import type { LossWords } from '#ui/dialogs/askToDiscard.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';

/** A place for the form of one entry. Whatever comes in its place asks first when something typed would be lost. */
export function useFormPlace<Entry>(words: LossWords) {
  const [entry, setEntry] = useState<Entry>();
  const [isChanged, setIsChanged] = useState(false);
  const guard = useUnsavedChangesGuard(isChanged, words);
  return {
    /** As the form began with it. */
    entry,
    /** For the form: whether something is typed in it. */
    onChanged: setIsChanged,
    /** Opens the form of another entry, or none. */
    open: (another?: Entry) => guard(() => setEntry(another)),
    /** For a form that is saved. Meanwhile another may be open. */
    close: (saved: Entry) => setEntry((now) => (now === saved ? undefined : now)),
  };
}
