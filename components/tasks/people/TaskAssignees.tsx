/*
 * Shows the people on a task as avatars, next to a picker that adds and removes them. Who is
 * assigned comes from useAssignees, and a pick goes back there, after a question when the person
 * is outside the project. Names and status are looked up among the company users in the store, and
 * a click on an avatar leads to that person's tasks.
 */
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import { useMayOpen } from '#core/navigation/useMayOpen.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { ProjectMember } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { AddPersonAvatar } from '../../people/AddPersonAvatar.tsx';
import type { AvatarSize } from '../../people/Avatar.tsx';
import { AvatarGroup } from '../../people/AvatarGroup.tsx';
import { MemberPicker } from '../../people/MemberPicker.tsx';
import { useAssignableUsers } from '../../people/useAssignableUsers.ts';
import { useColleague } from '../../people/useColleague.ts';
import { useAssignees } from './useAssignees.ts';
import { isOutside, useMayAssign, type AssignedProject } from './useMayAssign.ts';

/**
 * The right to open this page decides whether avatars can be clicked at all, even where a click
 * only changes the query of the current page.
 */
const PAGE = '/user-tasks';
const NOBODY: readonly CompanyUser[] = [];
const NO_MEMBERS: readonly ProjectMember[] = [];

interface TaskAssigneesProps {
  readonly task: Pick<Task, 'id' | 'title' | 'owner' | 'deleted_at'>;
  /** Its members are offered first; in a list of one project that is known anyway. */
  readonly project?: AssignedProject | null;
  /** Off for who may see the people but not choose them. */
  readonly canAssign?: boolean;
  readonly size?: AvatarSize;
}

/** Shows while its row is pointed at or it is used itself. */
const QUIET =
  'opacity-0 focus-within:opacity-100 has-[[aria-expanded=true]]:opacity-100 pointer-coarse:opacity-100 in-[.tlm-row:hover]:opacity-100';

/** Who works on a task, its owner first, and the picker that changes it. */
export function TaskAssignees({ task, project, canAssign = true, size = 'md' }: TaskAssigneesProps) {
  const navigate = useNavigate();
  const maySeeTasks = useMayOpen(PAGE);
  const mayAssign = useMayAssign();
  const { assigned, add, remove } = useAssignees(task.id);
  const [isOpen, setIsOpen] = useState(false);

  const owner = useColleague(task.owner);
  // Assigned people who are not active get no avatar, but they stay in `assigned`, which the
  // picker takes as checked.
  const active = useSelect('company_users', (users) =>
    users.filter(({ id, status }) => status === 'active' && assigned.includes(id)),
  );
  const userData = useSelect('userData', (data) => data);
  // While the picker is closed it gets the same empty array each time instead of the whole
  // company.
  const companyUsers = useSelect('company_users', (users) => (isOpen ? users : NOBODY));
  const membersInView = useSelect('projectUsers', (users) => (isOpen ? users : NO_MEMBERS));
  const { assignableUsers, isGrouped } = useAssignableUsers({
    companyUsers,
    projectUsers: project?.users ?? membersInView,
    userData,
    assigned,
  });

  const pick = async (person: CompanyUser) => {
    // Comes before the project check, so that an outsider who is on the task can be taken off
    // without a question.
    if (assigned.includes(person.id)) return remove(person.id);
    if (!isOutside(project, person.id)) return add(person.id);
    // The picker is closed before the question is asked, and nobody is added unless the answer
    // allows it.
    setIsOpen(false);
    if (await mayAssign(person, project)) add(person.id, true);
  };
  // Without a project the current page is filtered through its `user` query. With one, a click on
  // person 7 opens the tasks page with user_ids=7, sorted by priority.
  const showTasksOf = (id: number) => {
    if (!project) return replaceQuery((query) => query.set('user', String(id)));
    const query = new URLSearchParams({ sort: 'sort-priority', tab: 'Assigned to others', user_ids: String(id) });
    void navigate(`${PAGE}?${query}`, { preventScrollReset: true });
  };

  const people = [...(owner ? [{ ...owner, isOwner: true }] : []), ...active];
  // A small button hides until its row is pointed at only if there are avatars to see; on a task
  // without people it stays visible, as nothing else would be there.
  const isQuiet = size === 'sm' && people.length > 0;
  return (
    <div className={`flex flex-none items-center justify-end ${size === 'sm' ? 'gap-1' : 'w-[140px] gap-2'}`}>
      {canAssign && (
        <span className={`inline-flex ${isQuiet ? QUIET : ''}`}>
          <MemberPicker
            users={assignableUsers}
            isGroup={isGrouped}
            checked={assigned}
            visible={isOpen}
            setVisible={setIsOpen}
            disabled={Boolean(task.deleted_at)}
            onSelectItem={(person) => void pick(person)}
            renderTrigger={() => <AddPersonAvatar label={rowLabel('Add member', task.title)} size={size} />} // at every width, unlike the picker's own
          />
        </span>
      )}
      {people.length > 0 && (
        <AvatarGroup
          users={people}
          size={size}
          onItemClick={maySeeTasks && !task.deleted_at ? showTasksOf : undefined}
        />
      )}
    </div>
  );
}
