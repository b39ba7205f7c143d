/*
 * Shows MemberPicker choosing several people, one or nobody, one of a large crowd, and disabled.
 * The pickers hold no selection or visibility of their own here: each example passes both in and
 * changes them in its callbacks. SampleStore wraps them all and receives the theme.
 */
import { useState } from 'react';
import { AddPersonAvatar } from '#components/people/AddPersonAvatar.tsx';
import { AvatarGroup } from '#components/people/AvatarGroup.tsx';
import { MemberPicker } from '#components/people/MemberPicker.tsx';
import { useAssignableUsers } from '#components/people/useAssignableUsers.ts';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { me, people } from '#testing/samples/agency.ts';
import { SampleStore } from './SampleStore.tsx';
import type { SectionProps } from './sections.ts';
import { Specimen } from './Specimen.tsx';

const members = people.slice(0, 3);
/**
 * Repeats the first seven people, so the sample needs at least seven. The id and name after the
 * spread replace the copied ones and keep entries distinct: entry 150 copies people[3] and ends
 * its name in 150.
 */
const crowd = Array.from({ length: 300 }, (_, at) => ({
  ...people[at % 7]!,
  id: at,
  name: `${people[at % 7]!.name} ${at}`,
}));

export default function MemberPickers({ isDark }: SectionProps) {
  return (
    <SampleStore isDark={isDark}>
      <div className="grid gap-5 sm:grid-cols-2">
        <Specimen label="Several of a project, the others below">
          <Assignees />
        </Specimen>
        <Specimen label="One of the company, or nobody">
          <Owner />
        </Specimen>
        <Specimen label="One of 300">
          <Filter />
        </Specimen>
        <Specimen label="Disabled">
          <MemberPicker
            disabled
            users={people}
            isGroup={false}
            visible={false}
            setVisible={() => undefined}
            onSelectItem={() => undefined}
          />
        </Specimen>
      </div>
    </SampleStore>
  );
}

/**
 * The avatars and the picker share one list of ids, so a person can be removed from either.
 * Picking leaves the menu open, so several people can be chosen in a row.
 */
function Assignees() {
  const [isOpen, setIsOpen] = useState(false);
  const [assigned, setAssigned] = useState<readonly number[]>([1002, 1007]);
  // The hook decides who is offered and whether the list is grouped, from the whole company, the
  // three project members and the signed-in person.
  const { assignableUsers, isGrouped } = useAssignableUsers({
    companyUsers: people,
    projectUsers: members,
    userData: me,
  });
  // Used by a click on an avatar and by picking someone already assigned. The avatars are filtered
  // from people, so they keep that order, not the order of assignment.
  const remove = (id: number) => setAssigned(assigned.filter((other) => other !== id));
  return (
    <>
      <AvatarGroup
        users={people.filter(({ id }) => assigned.includes(id))}
        reduce={false}
        removeOnClick
        onItemClick={remove}
      />
      <MemberPicker
        users={assignableUsers}
        isGroup={isGrouped}
        checked={assigned}
        visible={isOpen}
        setVisible={setIsOpen}
        onSelectItem={({ id }) => (assigned.includes(id) ? remove(id) : setAssigned([...assigned, id]))}
      />
    </>
  );
}

function Owner() {
  const [isOpen, setIsOpen] = useState(false);
  // May be undefined, which stands for nobody: the trigger then shows the avatar for adding a
  // person, and checked is undefined too.
  const [owner, setOwner] = useState(people[1]);
  return (
    <MemberPicker
      users={people}
      isGroup={false}
      multiSelect={false}
      checked={owner?.id}
      emptyLabel="Nobody"
      visible={isOpen}
      setVisible={setIsOpen}
      onSelectItem={(user) => {
        setOwner(user);
        // A single choice is complete after one pick, so the menu is closed here; the picker is
        // controlled and visible follows this state.
        setIsOpen(false);
      }}
      renderTrigger={() =>
        owner ? <UserAvatar user={owner} title={`Owner: ${owner.name}`} /> : <AddPersonAvatar label="Set owner" />
      }
    />
  );
}

function Filter() {
  const [isOpen, setIsOpen] = useState(false);
  // Starts in the middle of the 300. There is no way to choose nobody here, so the trigger can
  // read the name without a check.
  const [chosen, setChosen] = useState(crowd[150]!);
  return (
    <MemberPicker
      users={crowd}
      isGroup={false}
      multiSelect={false}
      checked={chosen.id}
      visible={isOpen}
      setVisible={setIsOpen}
      onSelectItem={(user) => {
        setChosen(user);
        setIsOpen(false);
      }}
      renderTrigger={() => (
        <span className="flex items-center gap-2 pr-3">
          <UserAvatar user={chosen} size="sm" />
          {chosen.name}
        </span>
      )}
    />
  );
}
