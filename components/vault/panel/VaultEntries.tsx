import { TriangleAlert } from 'lucide-react';
import { useLayoutEffect, useRef, useState } from 'react';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { rememberOpener } from '#ui/overlay/openers.ts';
import { newLogin, newNote, type ResourceVault } from '../entries/entries.ts';
import { EntryList } from './EntryList.tsx';
import { LoginForm } from './LoginForm.tsx';
import { LoginRow } from './LoginRow.tsx';
import { NoteForm } from './NoteForm.tsx';
import { NoteRow } from './NoteRow.tsx';

interface VaultEntriesProps extends Omit<ResourceVault, 'status'> {
  /** Names the file, link or note. */
  readonly place: string;
  /** The vault was taken from the person: only what they were about to add is left, for them to copy. */
  readonly isShutOut?: boolean;
}

/** What is kept with a file, with the forms to change it, in the box that scrolls it. */
export function VaultEntries({
  logins,
  notes,
  unopened,
  lacksPersonal,
  reload,
  isShutOut = false,
  ...actions
}: VaultEntriesProps) {
  const entries = useRef<HTMLDivElement>(null);
  const [box, setBox] = useState<HTMLElement | null>(null);
  useLayoutEffect(() => {
    const around = entries.current!.parentElement!;
    setBox(around);
    rememberOpener(entries.current!, around.closest('[tabindex]')); // when a lock takes a question back
  }, []);
  return (
    <div
      ref={entries}
      className="grid grid-cols-[minmax(0,1.9fr)_minmax(0,1fr)] gap-x-6 gap-y-3 px-6 pt-3 pb-6 empty:hidden max-md:grid-cols-1 max-md:px-3 max-md:pt-2"
    >
      {lacksPersonal && (
        <FailureNotice className="col-span-full" onRetry={reload}>
          Couldn't load your personal entries.
        </FailureNotice>
      )}
      {unopened > 0 && (
        <p className="tlm-notice is-warning col-span-full">
          <TriangleAlert className="tlm-i" />
          {unopened === 1 ? "1 entry can't be opened. It stays" : `${unopened} entries can't be opened. They stay`} as
          stored.
        </p>
      )}
      <EntryList
        {...actions}
        kind="login"
        title="Logins"
        addLabel="Add Login"
        entries={logins}
        box={box}
        isShutOut={isShutOut}
        newEntry={newLogin}
        Row={LoginRow}
        Form={LoginForm}
      />
      <EntryList
        {...actions}
        kind="note"
        title="Notes"
        addLabel="Add Note"
        entries={notes}
        box={box}
        isShutOut={isShutOut}
        newEntry={newNote}
        Row={NoteRow}
        Form={NoteForm}
      />
    </div>
  );
}
