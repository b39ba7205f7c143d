import { useEffect } from 'react';
import { TextConflict } from '#ui/conflict/TextConflict.tsx';
import { useTypedConflict } from '#ui/conflict/useTypedConflict.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';

interface TwoNotes {
  /** Where the person's own is kept. */
  readonly place: string;
  readonly theirs: string;
  readonly save: () => void;
}

/** A row has no room for two versions of its note: a dialog shows them. Who closes it finds their own in the field. */
export function askWhichNote(notes: TwoNotes): Promise<void> {
  return openDialog((close) => <NoteConflict {...notes} close={close} />);
}

const TITLE = 'Two versions of the note';

function NoteConflict({ place, theirs, save, close }: TwoNotes & { readonly close: () => void }) {
  const conflict = useTypedConflict(place, theirs, { isOneLine: true, save });
  const isSettled = conflict === undefined;
  useEffect(() => {
    if (isSettled) queueMicrotask(close); // React is still at work on what it would take away
  }, [isSettled, close]);
  return (
    <Dialog name={TITLE} onClose={close} className="w-[560px]">
      <DialogHead title={TITLE} onClose={close} />
      <TextConflict conflict={conflict} className="m-4 overflow-y-auto" />
    </Dialog>
  );
}
