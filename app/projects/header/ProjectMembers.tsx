import { useMemo } from 'react';
import { AvatarGroup } from '#components/people/AvatarGroup.tsx';
import { useAssignableUsers } from '#components/people/useAssignableUsers.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

interface ProjectMembersProps {
  readonly project: Pick<Project, 'default_task_owner'>;
  /** Whose tasks alone are shown: a company user's id, or an empty text. */
  readonly userFilter: string;
  readonly onFilter: (userFilter: string) => void;
}

/** Who is in the project: whoever its tasks go to, then the client's people, then the team. A click shows their tasks. */
export function ProjectMembers({ project: { default_task_owner }, userFilter, onFilter }: ProjectMembersProps) {
  const { company_users, projectUsers, userData } = useAppContext().state;
  const { projectUsersList: members } = useAssignableUsers({ companyUsers: company_users, projectUsers, userData });

  const groups = useMemo(() => {
    const isLead = ({ id }: { readonly id: number }) => sameId(id, default_task_owner);
    const others = members.filter((member) => !isLead(member));
    return [
      members.filter(isLead).map((member) => ({ ...member, isOwner: true })),
      others.filter(({ user_role }) => user_role === 'guest_user'),
      others.filter(({ user_role }) => user_role !== 'guest_user'),
    ].filter((group) => group.length > 0);
  }, [members, default_task_owner]);

  if (groups.length === 0) return null;
  return (
    <div className="flex items-center gap-2.5 [&_.tlm-avatars>*]:border-canvas">
      {groups.map((group) => (
        <AvatarGroup
          key={group[0]!.id}
          users={group}
          size="sm"
          reduce={false}
          selectedId={userFilter}
          onItemClick={(id) => onFilter(sameId(id, userFilter) ? '' : String(id))}
        />
      ))}
    </div>
  );
}
