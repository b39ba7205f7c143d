import { Link } from 'react-router';
import { InitialsAvatar } from '#components/people/InitialsAvatar.tsx';
import { DEFAULT_CLIENT_COLOR } from '#core/lib/colors.ts';
import type { Column } from '#ui/lists/column.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import type { AccountRow } from './accountRow.ts';
import { StatusButton } from './StatusButton.tsx';

export const accountColumns = (onToggle: (account: AccountRow) => void): readonly Column<AccountRow>[] => [
  {
    head: 'Company',
    width: 180,
    grows: true,
    onPhone: 'title',
    cell: ({ name }) => (
      <span className="flex items-center gap-3 font-medium">
        <InitialsAvatar name={name} color={DEFAULT_CLIENT_COLOR} />
        <span className="min-w-0 wrap-anywhere">{name}</span>
      </span>
    ),
  },
  { head: 'Created At', width: 120, onPhone: 'fact', cell: ({ createdOn }) => createdOn },
  { head: 'Users', width: 84, kind: 'number', onPhone: 'fact', cell: ({ users }) => users },
  { head: 'Projects', width: 92, kind: 'number', onPhone: 'fact', cell: ({ projects }) => projects },
  {
    head: <span className="block text-right">Actions</span>,
    width: 214,
    kind: 'controls',
    onPhone: 'end',
    cell: (account) => (
      <span className="flex justify-end gap-1 max-md:-mr-3">
        <StatusButton account={account} onToggle={onToggle} />
        <Link
          to={`/admin/accounts/${account.id}`}
          className="tlm-btn btn-ghost max-md:focus-visible:-outline-offset-2"
          aria-label={rowLabel('Details', account.name)}
        >
          Details
        </Link>
      </span>
    ),
  },
];
