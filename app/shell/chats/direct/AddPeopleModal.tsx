import { useRef, useState } from 'react';
import { firstWord } from '#components/chat/list/chatTitle.ts';
import type { ChatPartner } from '#core/services/directChats.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import type { LoadState } from '#ui/loading/useRequest.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { PeoplePicker } from '../drawer/PeoplePicker.tsx';

interface AddPeopleModalProps {
  readonly isOpen: boolean;
  readonly isGroup: boolean;
  /** Who can be asked into a chat. */
  readonly directory: Pick<LoadState<unknown>, 'isLoading' | 'failure' | 'reload'> & {
    readonly people: readonly ChatPartner[];
  };
  readonly members: readonly Pick<ChatPartner, 'id'>[];
  /** Resolves to whether they are in the chat, or in a new one. */
  readonly onAdd: (people: readonly Pick<ChatPartner, 'id'>[], withHistory: boolean) => Promise<boolean>;
  readonly onClose: () => void;
}

/** Asks more people into a chat. Two people's talk stays theirs: they get a new group. */
export function AddPeopleModal({ isOpen, ...props }: AddPeopleModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={200}>
      <AddPeople {...props} />
    </FadeOut>
  );
}

function AddPeople({ isGroup, directory, members, onAdd, onClose }: Omit<AddPeopleModalProps, 'isOpen'>) {
  const [picked, setPicked] = useState<readonly ChatPartner[]>([]);
  const [step, setStep] = useState<'pick' | 'history'>('pick');
  const [isAdding, setIsAdding] = useState(false);
  const field = useRef<HTMLInputElement>(null);
  const candidates = directory.people.filter(({ id }) => !members.some((member) => member.id === id));

  async function add(withHistory: boolean) {
    setIsAdding(true);
    const isDone = await onAdd(picked, withHistory);
    setIsAdding(false);
    if (isDone) onClose();
  }

  if (step === 'history') {
    const choose = (withHistory: boolean, title: string, text: string) => (
      <button
        type="button"
        className="tlm-btn btn-secondary h-auto flex-col items-start gap-0.5 px-3 py-2 text-left whitespace-normal"
        disabled={isAdding}
        onClick={() => void add(withHistory)}
      >
        {title}
        <span className="text-12 font-normal text-ink-3">{text}</span>
      </button>
    );
    return (
      <Dialog key={step} name="Add to Group" onClose={onClose} className="w-[400px]">
        <DialogHead title="Add to Group" />
        <div className="grid gap-3 px-6 py-4">
          <p>How would you like to add {picked.map(({ name }) => firstWord(name)).join(', ')}?</p>
          {choose(true, 'Add with history', 'New members can see all previous messages')}
          {choose(false, 'Start fresh', 'Create a new group without message history')}
        </div>
        <div className="tlm-dialog-foot">
          <button type="button" className="tlm-btn btn-ghost" onClick={onClose}>
            Cancel
          </button>
        </div>
      </Dialog>
    );
  }

  return (
    <Dialog key={step} name="Add People" onClose={onClose} initialFocus={field} className="max-h-[500px]! w-[400px]">
      <DialogHead title="Add People" onClose={onClose} />
      <form
        className="flex min-h-0 flex-1 flex-col"
        onSubmit={(event) => {
          event.preventDefault();
          if (picked.length === 0 || isAdding) return;
          if (isGroup) setStep('history');
          else void add(false);
        }}
      >
        <div className="tlm-scrollbar grid min-h-0 flex-1 content-start gap-3 overflow-y-auto px-6 py-4 *:min-w-0">
          <PeoplePicker
            field={field}
            people={candidates}
            request={directory}
            picked={picked}
            onChange={setPicked}
            emptyText={() => 'No more people to add'}
            height={250}
          />
        </div>
        <div className="tlm-dialog-foot">
          <button type="button" className="tlm-btn btn-ghost" onClick={onClose}>
            Cancel
          </button>
          <button type="submit" className="tlm-btn btn-primary" disabled={picked.length === 0 || isAdding}>
            {isAdding ? 'Adding...' : isGroup ? 'Add' : 'Create Group'}
          </button>
        </div>
      </form>
    </Dialog>
  );
}
