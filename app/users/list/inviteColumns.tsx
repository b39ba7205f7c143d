/*
 * Lays out the table of pending invitations: who is invited, by which email, in what role, and the
 * buttons for it. `inviteColumns` is a function because its last column needs the steps of the
 * page, which it hands on to `InviteActions` in each row.
 */
import { Avatar } from '#components/people/Avatar.tsx';
import type { PendingInvite } from '#core/records/person.ts';
import type { Column } from '#ui/lists/column.ts';
import { EmailText } from './EmailText.tsx';
import { InviteActions, type InviteSteps } from './InviteActions.tsx';
import { RoleBadge } from './RoleBadge.tsx';

/** What is told of each invitation. */
export const inviteColumns = (steps: InviteSteps): readonly Column<PendingInvite>[] => [
  {
    head: 'Name',
    width: 180,
    grows: true,
    onPhone: 'title',
    // Without a name the avatar goes by the email. The dash needs both to be missing: a nameless
    // guest with a client shows just "Guest of" and the client.
    cell: ({ name, email, client_name }) => (
      <span className="flex items-center gap-3">
        <Avatar name={name || email} color="#848a9e" size="sm" showTooltip={false} aria-hidden className="flex-none" />
        <span className="min-w-0 wrap-anywhere">
          {name && <span className="block font-medium">{name}</span>}
          {client_name && <span className="text-ink-3">Guest of {client_name}</span>}
          {!name && !client_name && <span className="text-ink-3">—</span>}
        </span>
      </span>
    ),
  },
  { head: 'Email', width: 170, grows: 0.24, onPhone: 'subtitle', cell: ({ email }) => <EmailText email={email} /> },
  { head: 'Role', width: 112, onPhone: 'key', cell: ({ user_role }) => <RoleBadge role={user_role} /> },
  {
    head: <span className="sr-only">Actions</span>,
    width: 200,
    kind: 'controls',
    onPhone: 'end',
    cell: (invite) => <InviteActions invite={invite} {...steps} />,
  },
];
