import { useRef, useState } from 'react';
import type { ChatPartner } from '#core/services/directChats.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import type { LoadState } from '#ui/loading/useRequest.ts';
import { PeoplePicker } from '../newChat/PeoplePicker.tsx';

interface AddPeopleModalProps {
  readonly isGroup: boolean;
  /** Who can be asked into the chat. */
  readonly people: readonly ChatPartner[];
  readonly request: Pick<LoadState<unknown>, 'isLoading' | 'failure' | 'reload'>;
  /** Resolves when the next step is there, or the server has answered. */
  readonly onPick: (people: readonly ChatPartner[]) => Promise<unknown>;
  readonly onClose: () => void;
}

/** Picks more people for a chat. Two people's talk stays theirs: they get a new group. */
export function AddPeopleModal({ isGroup, people, request, onPick, onClose }: AddPeopleModalProps) {
  const [picked, setPicked] = useState<readonly ChatPartner[]>([]);
  const [isAdding, setIsAdding] = useState(false);
  const field = useRef<HTMLInputElement>(null);

  async function add() {
    if (picked.length === 0 || isAdding) return;
    setIsAdding(true);
    await onPick(picked);
    setIsAdding(false);
  }

  return (
    <Dialog name="Add People" onClose={onClose} initialFocus={field} className="max-h-[500px]! w-[400px]">
      <DialogHead title="Add People" onClose={onClose} />
      <form
        className="flex min-h-0 flex-1 flex-col"
        onSubmit={(event) => {
          event.preventDefault();
          void add();
        }}
      >
        <div className="tlm-scrollbar grid min-h-0 flex-1 content-start gap-3 overflow-y-auto px-6 py-4 *:min-w-0">
          <PeoplePicker
            field={field}
            people={people}
            request={request}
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
