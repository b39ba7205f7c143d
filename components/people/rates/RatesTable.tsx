import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { RATE_KINDS, type RatedPerson, type RateKind } from './rateKinds.ts';
import { RateRow } from './RateRow.tsx';

interface RatesTableProps {
  readonly kind: RateKind;
  readonly people: readonly RatedPerson[];
  /** Somebody who was just taken out may stay in the list for a while. */
  readonly isMember?: (person: RatedPerson) => boolean;
  /** Given the membership, once the server has the rate. */
  readonly onRate: (membershipId: number, rate: number | null) => void;
  readonly onRemove: (person: RatedPerson) => unknown;
  /** Also the widths of its columns. */
  readonly className: string;
}

/** What people cost in one place, to be changed. */
export function RatesTable({ kind, people, isMember, onRate, onRemove, className }: RatesTableProps) {
  const takeRate = useSteadyCallback(onRate);
  const remove = useSteadyCallback(onRemove);
  return (
    <table className={`tlm-table w-full [&_td]:align-middle [&_td:first-child]:pl-0 ${className}`}>
      <thead>
        <tr>
          <th>
            <span className="tlm-sr">Person</span>
          </th>
          <th className="is-num">{RATE_KINDS[kind].place} Rate</th>
          <th>Action</th>
        </tr>
      </thead>
      <tbody>
        {people.map((person) => (
          <RateRow
            key={person.id}
            kind={kind}
            person={person}
            isMember={isMember?.(person) ?? true}
            onRate={takeRate}
            onRemove={remove}
          />
        ))}
      </tbody>
    </table>
  );
}
