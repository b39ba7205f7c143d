import { useMemo, useState } from 'react';
import type { ProjectMember } from '#core/records/project.ts';
import { useSameList } from '#ui/hooks/useSameList.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { RateRow } from '../../people/rates/RateRow.tsx';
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
  const remove = useSteadyCallback(removeMember);
  const takeRate = useSteadyCallback(setMemberRate);
  return (
    <Pane
      title="Project User Rates"
      text="Override the default user rate for this project. Leave blank to use the user's default rate."
    >
      <table className="tlm-table w-full max-w-160 [&_td]:align-middle [&_td:first-child]:pl-0">
        <thead>
          <tr>
            <th>
              <span className="tlm-sr">Person</span>
            </th>
            <th className="is-num">Project Rate</th>
            <th>Action</th>
          </tr>
        </thead>
        <tbody>
          {rated.map((member) => (
            <RateRow
              key={member.id}
              member={member}
              isMember={assigned.includes(member.id)}
              onRate={takeRate}
              onRemove={remove}
            />
          ))}
        </tbody>
      </table>
    </Pane>
  );
}

/** Somebody who is taken out stays in the list as long as the project is open. */
function useKnownMembers(members: readonly ProjectMember[]): readonly ProjectMember[] {
  const [known, setKnown] = useState(members);
  const former = known.filter(({ id }) => !members.some((member) => member.id === id));
  const now = useSameList([...members, ...former]);
  if (known !== now) setKnown(now);
  return now;
}
