/*
 * Two states carry the search: `text` follows each keystroke, while `asked` follows after a pause,
 * or at once on Enter, and is what the request is made from. The rows, the status line and the
 * failure notice are derived from both and from the request's result. A press on a row's button
 * goes to useImpersonation, whose `busyEmail` comes back into the columns.
 */
import { useMemo, useState } from 'react';
import { searchUsers } from '#core/services/operator.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { SearchField } from '#ui/forms/SearchField.tsx';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { useImpersonation } from './useImpersonation.tsx';
import { userColumns } from './userColumns.tsx';

const PAUSE_MS = 300;

/** Finds anybody in any company, and signs the operator in as them. */
export function Users() {
  const [text, setText] = useState('');
  /** What the server was asked last; none before the first search. */
  const [asked, setAsked] = useState<string>();
  const askSoon = useDebouncedCallback(setAsked, PAUSE_MS);
  const { data, previous, failure, isLoading, reload } = useRequest(asked, (signal) => searchUsers(asked!, signal));
  const { busyEmail, impersonate } = useImpersonation();
  // `impersonate` is a new function on each render; passed on directly, it would make the memo
  // below rebuild the columns every time.
  const onImpersonate = useSteadyCallback(impersonate);
  const ownId = useSelect('userData', (session) => session?.user_id);
  const columns = useMemo(() => userColumns(ownId, busyEmail, onImpersonate), [ownId, busyEmail, onImpersonate]);

  // While there is no `data` the rows come from `previous`, so the table needn't empty between two
  // searches.
  const users = (data ?? previous)?.users ?? [];
  // The first half covers the pause before asking: with "ann" typed and "an" asked it is true
  // although nothing loads yet. An `asked` of undefined counts as empty text, so an untouched page
  // isn't searching.
  const isSearching = text !== (asked ?? '') || (asked !== undefined && isLoading);
  return (
    <>
      <SearchField
        label="Search by name or email"
        placeholder="Search by name or email..."
        className="mb-3 w-80 max-md:w-full"
        isFocused
        text={text}
        onChange={(typed) => {
          setText(typed);
          askSoon(typed);
        }}
        onEnter={askSoon.flush}
      />
      {failure !== undefined && !isSearching && (
        <FailureNotice className="mb-3" onRetry={reload}>
          The search failed. {failure}
        </FailureNotice>
      )}
      {users.length > 0 && (
        // What is found next may move another person under the pointer.
        <div inert={isSearching} className={`mb-3 ${isSearching ? 'opacity-60' : ''}`}>
          <DataTable label="Users" className="tlm-card is-roomy" columns={columns} rows={users} />
        </div>
      )}
      <p role="status" className="text-ink-3">
        {isSearching
          ? 'Searching...'
          : text === ''
            ? 'Type to search for users to impersonate.'
            : users.length === 0 && failure === undefined && 'No users found.'}
      </p>
    </>
  );
}
