import { useState } from 'react';
import { firstWord } from '#components/chat/list/chatTitle.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';

interface AddToGroupModalProps {
  readonly people: readonly { readonly name: string }[];
  /** Resolves when the server has answered. */
  readonly onAdd: (withHistory: boolean) => Promise<unknown>;
  readonly onClose: () => void;
}

/** Asks whether new members of a group may read what was said before. */
export function AddToGroupModal({ people, onAdd, onClose }: AddToGroupModalProps) {
  const [isAdding, setIsAdding] = useState(false);
  async function add(withHistory: boolean) {
    setIsAdding(true);
    await onAdd(withHistory);
    setIsAdding(false);
  }
  return (
    <Dialog name="Add to Group" onClose={onClose} className="w-[400px]">
      <DialogHead title="Add to Group" />
      <div className="grid gap-3 px-6 py-4">
        <p>How would you like to add {people.map(({ name }) => firstWord(name)).join(', ')}?</p>
        {CHOICES.map(({ withHistory, title, text }) => (
          <button
            key={title}
            type="button"
            className="tlm-btn btn-secondary h-auto flex-col items-start gap-0.5 px-3 py-2 text-left whitespace-normal"
            disabled={isAdding}
            onClick={() => void add(withHistory)}
          >
            {title}
            <span className="text-12 font-normal text-ink-3">{text}</span>
          </button>
        ))}
      </div>
      <div className="tlm-dialog-foot">
        <button type="button" className="tlm-btn btn-ghost" onClick={onClose}>
          Cancel
        </button>
      </div>
    </Dialog>
  );
}

const CHOICES = [
  { withHistory: true, title: 'Add with history', text: 'New members can see all previous messages' },
  { withHistory: false, title: 'Start fresh', text: 'Create a new group without message history' },
] as const;
