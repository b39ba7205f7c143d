/*
 * Lays out the table of members, for the active and the inactive ones alike. The name column also
 * carries the owner badges and their button, the last one opens the editor. Both actions come from
 * the page, and the cells hand them the whole member of their row.
 */
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import type { CompanyUser } from '#core/records/person.ts';
import { withoutStandIns } from '#core/records/record.ts';
import type { Column } from '#ui/lists/column.ts';
import { EmailText } from './EmailText.tsx';
import { OwnerMarks } from './OwnerMarks.tsx';
import { RoleBadge } from './RoleBadge.tsx';

interface MemberSteps {
  /**
   * Settles when the change is through, since `OwnerMarks` shows its button busy until then.
   */
  readonly onToggleOwner: (member: CompanyUser) => Promise<void>;
  readonly onEdit: (member: CompanyUser) => void;
}

/** What is told of each member. */
export const memberColumns = ({ onToggleOwner, onEdit }: MemberSteps): readonly Column<CompanyUser>[] => [
  {
    head: 'Name',
    width: 230,
    grows: true,
    kind: 'controls',
    onPhone: 'title',
    cell: (member) => (
      <span className="flex items-start gap-3">
        <UserAvatar user={member} size="sm" showTooltip={false} aria-hidden className="flex-none" />
        <span className="flex min-h-6 min-w-0 flex-wrap items-center gap-x-2.5 gap-y-1">
          <span className="min-w-0 font-medium wrap-anywhere">{member.name}</span>
          <OwnerMarks member={member} onToggle={onToggleOwner} />
        </span>
      </span>
    ),
  },
  { head: 'Email', width: 140, grows: 0.19, onPhone: 'subtitle', cell: ({ email }) => <EmailText email={email} /> },
  {
    head: 'Role',
    width: 112,
    onPhone: 'key',
    // The role is typed as possibly missing here, and `RoleBadge` then draws a dash.
    cell: (member) => <RoleBadge role={withoutStandIns<Partial<CompanyUser>>(member).user_role} />,
  },
  {
    head: 'Address',
    width: 104,
    grows: 0.18,
    onPhone: 'line',
    // An empty address draws no element, so on phones no blank line is left for it.
    cell: ({ address }) =>
      address && <span className="text-ink-2 max-md:block max-md:pl-9 max-md:text-12">{address}</span>,
  },
  {
    head: <span className="sr-only">Actions</span>,
    width: 80,
    kind: 'controls',
    onPhone: 'end',
    cell: (member) => (
      <button
        type="button"
        className="tlm-btn btn-ghost float-right max-md:-my-2 max-md:-mr-3 max-md:focus-visible:-outline-offset-2"
        onClick={() => onEdit(member)}
      >
        Edit<span className="tlm-sr"> {member.name}</span>
      </button>
    ),
  },
];
