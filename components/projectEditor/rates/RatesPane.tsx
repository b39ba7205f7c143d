/*
 * Shows the rates of those who are paid on the open project and passes edits and removals straight
 * to the project's own functions. The members first go through a list that remembers the ones
 * taken out, and are then filtered and sorted by name, ignoring case and accents.
 */
import { useMemo, useState } from 'react';
import type { ProjectMember } from '#core/records/project.ts';
import { useSameList } from '#ui/hooks/useSameList.ts';
import { RatesTable } from '../../people/rates/RatesTable.tsx';
import { useOpenProject } from '../openProject.ts';
import { Pane } from '../Pane.tsx';
import { isRated } from './ratedMembers.ts';

/** What the project's members cost here. */
export function RatesPane() {
  const { members, assigned, removeMember, setMemberRate } = useOpenProject();
  const known = useKnownMembers(members);
  const rated = useMemo(
    () =>
      known
        .filter(isRated)
        .toSorted((one, other) => one.name.localeCompare(other.name, undefined, { sensitivity: 'base' })),
    [known],
  );
  return (
    <Pane
      title="Project User Rates"
      text="Override the default user rate for this project. Leave blank to use the user's default rate."
    >
      <RatesTable
        kind="rate"
        people={rated}
        isMember={({ id }) => assigned.includes(id)}
        onRate={setMemberRate}
        onRemove={removeMember}
        className="max-w-160 [&_td:nth-child(2)]:w-40 [&_td:nth-child(3)]:w-24"
      />
    </Pane>
  );
}

/** Somebody who is taken out stays in the list as long as the project is open. */
function useKnownMembers(members: readonly ProjectMember[]): readonly ProjectMember[] {
  const [known, setKnown] = useState(members);
  const former = known.filter(({ id }) => !members.some((member) => member.id === id));
  // Current members come first with their newest records; `former` holds just those whose id is
  // gone, so nobody appears twice.
  const now = useSameList([...members, ...former]);
  // Sets state while rendering, which React answers with another render at once. It settles
  // because `useSameList` is relied on to return the former array while nothing has changed.
  if (known !== now) setKnown(now);
  return now;
}
