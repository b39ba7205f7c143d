import { useState } from 'react';
import type { LossWords } from '#ui/dialogs/askToDiscard.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { useOpenedDraft } from '../drafts/useOpenedDraft.ts';
import type { EntryDraft } from './EntryForm.tsx';

/**
 * A place for the form of one entry. Whatever comes in its place asks first when something typed would be lost. A form that
 * a lock took away is open again.
 */
export function useFormPlace<Entry>(place: string, words: LossWords) {
  const [entry, setEntry] = useState(useOpenedDraft<EntryDraft>(place)?.entry as Entry | undefined);
  const [isChanged, setIsChanged] = useState(false);
  const guard = useUnsavedChangesGuard(isChanged, words);
  return {
    place,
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
