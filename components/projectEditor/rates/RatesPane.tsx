import { useMemo } from 'react';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useOpenProject } from '../openProject.ts';
import { Pane } from '../Pane.tsx';
import { isRated } from './ratedMembers.ts';
import { RateRow } from './RateRow.tsx';

/** What the project's members cost here. */
export function RatesPane() {
  const { members, assigned, setAssigned, setMemberRate } = useOpenProject();
  const rated = useMemo(
    () =>
      members
        .filter(isRated)
        .toSorted((one, other) => one.name.localeCompare(other.name, undefined, { sensitivity: 'base' })),
    [members],
  );
  const remove = useSteadyCallback((id: number) => setAssigned(assigned.filter((one) => one !== id)));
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
