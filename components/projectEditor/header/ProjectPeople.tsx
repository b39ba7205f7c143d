/*
 * Shows the active people of the open project as avatars and turns clicks on them into membership
 * changes. Two lists from different sources, the company's users and the project's members, are
 * merged, filtered by the assigned ids and sorted by name. The picker, which only owners with edit
 * rights get, adds or removes by the same assigned ids, so both controls follow one state held by
 * the open project.
 */
import { useMemo, useRef, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { AddPersonAvatar } from '../../people/AddPersonAvatar.tsx';
import { AvatarGroup } from '../../people/AvatarGroup.tsx';
import { MemberPicker } from '../../people/MemberPicker.tsx';
import { useActiveColleagues } from '../../people/useActiveColleagues.ts';
import { useOpenProject } from '../openProject.ts';

/** Who is in the project. Owners put people in and take them out; everybody can leave. */
export function ProjectPeople() {
  const { fields, assigned, setAssigned, removeMember, members, isOwner, mayEdit, isNarrow, leaveProject } =
    useOpenProject();
  const { company_users, userData } = useAppContext().state;
  const [isOpen, setIsOpen] = useState(false);
  const box = useRef<HTMLDivElement>(null);
  const colleagues = useActiveColleagues();
  // The assigned ids decide who appears, and an assigned person whose status is not active is left
  // out. Each person is copied with an added isOwner flag, so the store's records stay untouched.
  // With base sensitivity the sorting ignores case and accents: "anna", "Ändern" and "Bob" come in
  // that order.
  const people = useMemo(
    () =>
      [...company_users, ...members] // who is no colleague is known as a member alone
        .filter(({ id, status }) => status === 'active' && assigned.includes(id))
        .map((person) => ({ ...person, isOwner: sameId(person.id, fields.default_task_owner) }))
        .toSorted((one, other) => one.name.localeCompare(other.name, undefined, { sensitivity: 'base' })),
    [company_users, members, assigned, fields.default_task_owner],
  );

  const isMe = (id: CompanyUser['id']) => sameId(id, userData?.companyUser.id);
  // One's own avatar leaves the project, another one removes that person. Focus moves to the popup
  // trigger first, since the focused avatar is about to vanish and would take the focus with it.
  const press = (id: CompanyUser['id']) => {
    if (isMe(id)) return leaveProject();
    box.current!.querySelector<HTMLElement>('[aria-haspopup]')!.focus(); // this one goes
    return removeMember(people.find((person) => person.id === id)!);
  };

  return (
    <div
      ref={box}
      className={`flex items-center gap-1.5 [&>.tlm-avatars]:flex-wrap [&>.tlm-avatars]:gap-y-1 ${isNarrow ? 'basis-full' : 'min-w-0'}`}
    >
      {isOwner && mayEdit && (
        <MemberPicker
          users={colleagues}
          isGroup={false}
          checked={assigned}
          visible={isOpen}
          setVisible={setIsOpen}
          onSelectItem={(person) =>
            assigned.includes(person.id) ? void removeMember(person) : setAssigned([...assigned, person.id])
          }
          renderTrigger={() => <AddPersonAvatar label="Add people" size="sm" />}
        />
      )}
      {people.length > 0 && (
        <AvatarGroup
          users={people}
          size={isNarrow ? 'md' : 'sm'}
          reduce={false}
          showRemoveOverlay={isOwner}
          isClickable={({ id }) => isOwner || isMe(id)}
          getTooltip={({ id, name, isOwner: isTaskOwner }) => {
            // Tested before ownership, as in press, so owners also read on their own avatar what a
            // click will do.
            if (isMe(id)) return 'Click to leave project';
            if (isOwner) return `Remove ${isTaskOwner ? '(owner) ' : ''}${name}`;
            return isTaskOwner ? `Owner: ${name}` : name;
          }}
          onItemClick={press}
        />
      )}
    </div>
  );
}
