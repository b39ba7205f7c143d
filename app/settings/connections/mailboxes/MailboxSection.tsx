/*
 * Loads the person's mailboxes, lists them and opens at most one form below, for a new mailbox or
 * for a stored one. Rows and form report back here: a test replaces one record in the loaded list,
 * a removal takes it out, and a save in the form reloads everything. Questions about unsaved
 * changes are collected here, so that the rows can ask before an open form is swapped or lost.
 */
import { Mail, Plus } from 'lucide-react';
import { useRef, useState } from 'react';
import type { MailConnection } from '#core/records/settings.ts';
import { getMailConnections } from '#core/services/mailConnections.ts';
import { FrameQuestions, useGuardedSteps } from '#ui/hooks/useGuardedSteps.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useFocusInPlace } from '#ui/lists/useFocusInPlace.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { NoneYet } from '../../NoneYet.tsx';
import { MailboxEditor } from './MailboxEditor.tsx';
import { MailboxRow } from './MailboxRow.tsx';

/** The person's own mailboxes: what clients write there is watched, and follow-up sequences can go out from them. */
export function MailboxSection() {
  const request = useRequest('mailboxes', getMailConnections);
  const { reload, change, failure } = request;
  useRefetchOnReturn(() => void reload());
  const list = useRef<HTMLUListElement>(null);
  const focus = useFocusInPlace(list, request.data?.connections);
  // Holds the record as it was when Edit was clicked. A test replaces the row in the list but not
  // this copy, so comparisons go by id, and the open form keeps the record it started from.
  const [edited, setEdited] = useState<MailConnection | 'new'>();
  // The open form leaves its question about unsaved changes in `questions`, so a size above 0
  // stands for typed text. `guard` puts that question before another form takes its place.
  const { questions, guard } = useGuardedSteps();
  const isEdited = ({ id }: MailConnection) => edited !== undefined && edited !== 'new' && edited.id === id;
  /** Another form may be open by then. */
  const close = (closed: MailConnection | 'new') => setEdited((now) => (now === closed ? undefined : now));

  // Edits the loaded answer in place, without a request, and keeps whatever else is in it.
  const changeRows = (edit: (rows: readonly MailConnection[]) => readonly MailConnection[]) =>
    change((now) => ({ ...now, connections: edit(now.connections) }));
  // A test may bring no record, and then nothing changes. Nor does a record whose id is not listed
  // add a row.
  const replace = (tested: MailConnection | undefined) =>
    tested && changeRows((rows) => rows.map((row) => (row.id === tested.id ? tested : row)));

  // The editor's key is the id, so going from mailbox 4 to 7 builds a new form, and no password or
  // test outcome is carried over. The note that there are none waits for a list without a failure,
  // so that a failed load does not read as an empty one.
  return (
    <SettingsCard
      title="Connect mailbox (IMAP)"
      Icon={Mail}
      text="Connect one or more mailboxes over IMAP so Tallowmere can watch for important client emails. Each app-password is stored encrypted and is never shown again — leave it blank when editing to keep the saved one."
    >
      <div tabIndex={-1} className="@container outline-none">
        <Loaded
          request={request}
          className="not-last:mb-3"
          failureText={`Failed to load mailbox connections. ${failure}`}
          skeleton={<SkeletonRows count={2} height={44} className="gap-2" />}
        >
          {({ connections }) => (
            <>
              <ul ref={list} {...focus}>
                {connections.map((mailbox) => (
                  <MailboxRow
                    key={mailbox.id}
                    mailbox={mailbox}
                    hasTypedText={() => isEdited(mailbox) && questions.size > 0}
                    reload={reload}
                    onTested={replace}
                    onEdit={() => !isEdited(mailbox) && guard(() => setEdited(mailbox))}
                    onRemoved={() => {
                      // Takes the row away at once, without waiting for a new list.
                      changeRows((rows) => rows.filter(({ id }) => id !== mailbox.id));
                      // Closes the form only if it belongs to the removed mailbox. It goes
                      // unguarded, as the question before disconnecting has already told of the
                      // loss.
                      setEdited((now) => (now !== 'new' && now?.id === mailbox.id ? undefined : now));
                    }}
                  />
                ))}
              </ul>
              {connections.length === 0 && failure === undefined && edited !== 'new' && (
                <NoneYet>No mailboxes connected yet.</NoneYet>
              )}
              {edited ? (
                <FrameQuestions value={questions}>
                  <MailboxEditor
                    key={edited === 'new' ? 'new' : edited.id}
                    mailbox={edited === 'new' ? undefined : edited}
                    mailboxes={connections}
                    reload={reload}
                    onTested={replace}
                    onClose={() => close(edited)}
                  />
                </FrameQuestions>
              ) : (
                <button type="button" className="tlm-btn btn-secondary mt-2" onClick={() => setEdited('new')}>
                  <Plus className="tlm-i" />
                  {connections.length === 0 ? 'Add mailbox' : 'Add another mailbox'}
                </button>
              )}
            </>
          )}
        </Loaded>
      </div>
    </SettingsCard>
  );
}
