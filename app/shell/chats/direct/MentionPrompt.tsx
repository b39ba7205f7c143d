/*
 * Asks whether the mentioned people shall join, and leaves the work to its owner: `onAdd` does the
 * adding and `onClose` takes the dialog away. Its one piece of state keeps the main button
 * disabled while `onAdd` runs.
 */
import { useState } from 'react';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import type { ChatMemberPerson } from './useDirectChat.ts';

interface MentionPromptProps {
  /** Mentioned, but not in the chat. */
  readonly people: readonly (Pick<ChatMemberPerson, 'id' | 'name'> & Partial<ChatMemberPerson>)[];
  /**
   * Changes the wording only: if false, the text announces a new group and the button reads
   * "Create Group". What is really done is up to `onAdd`.
   */
  readonly isGroup: boolean;
  /** Resolves when the next step is there, or the server has answered. */
  readonly onAdd: () => Promise<unknown>;
  readonly onClose: () => void;
}

/** Offers to bring people into a chat who were mentioned there and cannot read it. */
export function MentionPrompt({ people, isGroup, onAdd, onClose }: MentionPromptProps) {
  const [isAdding, setIsAdding] = useState(false);
  // Two people give "Tom Reed, Priya Nair" with "aren't", one gives the bare name with "isn't".
  const names = people.map(({ name }) => name).join(', ');
  return (
    <Dialog name="Add to Chat?" onClose={onClose} className="w-[400px]">
      <DialogHead title="Add to Chat?" />
      <div className="grid gap-3 px-6 py-4">
        <p>
          You mentioned <strong className="font-semibold">{names}</strong> who {people.length > 1 ? "aren't" : "isn't"}{' '}
          in this chat.{!isGroup && ' This will create a new group chat.'}
        </p>
        <ul className="tlm-scrollbar grid max-h-[150px] gap-2 overflow-y-auto">
          {people.map((person) => (
            <li key={person.id} className="flex items-center gap-2">
              <UserAvatar size="sm" user={person} showTooltip={false} />
              <span className="truncate">{person.name}</span>
              <span className="min-w-0 flex-1 truncate text-11 text-ink-3">{person.email}</span>
            </li>
          ))}
        </ul>
      </div>
      <div className="tlm-dialog-foot">
        <button type="button" className="tlm-btn btn-ghost" onClick={onClose}>
          No Thanks
        </button>
        <button
          type="button"
          className="tlm-btn btn-primary"
          disabled={isAdding}
          onClick={() => {
            // Set before the call, so that a second click can't start another one meanwhile.
            setIsAdding(true);
            // Runs after a failure too, so that the button can be tried again. Success doesn't
            // close the dialog from here.
            void onAdd().finally(() => setIsAdding(false));
          }}
        >
          {isGroup ? 'Add to Chat' : 'Create Group'}
        </button>
      </div>
    </Dialog>
  );
}
