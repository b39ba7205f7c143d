/*
 * Shows a note's text in a dialog, with a button for editing if the caller passes `onEdit`. The
 * dialog keeps no state: the caller decides whether it is open and what follows it.
 */
import { Pencil, StickyNote } from 'lucide-react';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { SafeHtml } from '#ui/html/SafeHtml.tsx';
import type { EditedResource } from '../openProject.ts';

interface NoteDialogProps {
  readonly note: EditedResource;
  /** None for those who may only read it. */
  readonly onEdit: (() => void) | undefined;
  readonly onClose: () => void;
}

/** A note, to be read. */
export function NoteDialog({ note, onEdit, onClose }: NoteDialogProps) {
  // Names the dialog as well as its heading, so a note without a label still needs a word here.
  const title = withoutDirectionMarks(note.label || 'Note');
  return (
    <Dialog name={title} className="w-[640px]" onClose={onClose}>
      <DialogHead title={title} icon={<StickyNote className="tlm-i text-ink-3" />} onClose={onClose}>
        <span className="flex-1" />
        {onEdit && (
          <button
            type="button"
            className="tlm-btn btn-secondary btn-sm"
            onClick={() => {
              // Closes first, so that the editing dialog takes this one's place instead of lying
              // on top of it. `onEdit` must therefore still work after the note has been closed.
              onClose();
              onEdit();
            }}
          >
            <Pencil className="tlm-i tlm-i-14" />
            Edit
          </button>
        )}
      </DialogHead>
      <div className="tlm-scrollbar overflow-y-auto px-6 py-4">
        {note.body ? (
          <SafeHtml className="tlm-rich-text" html={note.body} />
        ) : (
          <p className="text-ink-3">This note is empty.</p>
        )}
      </div>
    </Dialog>
  );
}
