/*
 * Offers the members by whom the list can be narrowed, and reports a choice as a change of
 * filters. Guests are left out, and with isActiveUser also those who are not active. A selection
 * that the offered people do not cover gets an option of its own, so that the field still tells
 * what is filtered.
 */
import { ALL } from '#components/reports/filters/choices.ts';
import { listed } from '#core/lib/listed.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import type { PayableFilters } from './payableFilters.ts';

interface MemberChoiceProps {
  readonly filters: Pick<PayableFilters, 'selectedUsers' | 'isActiveUser'>;
  readonly onChange: (
    changes: Pick<PayableFilters, 'selectedUsers'> & Partial<Pick<PayableFilters, 'notUser'>>,
  ) => void;
}

/** One of the company's people, or all, which excludes nobody. An address may name several. */
export function MemberChoice({ filters: { selectedUsers, isActiveUser }, onChange }: MemberChoiceProps) {
  const { company_users: people } = useAppContext().state;
  const offered = people.filter(
    ({ user_role, status }) => user_role !== 'guest_user' && (!isActiveUser || status === 'active'),
  );
  // No selection counts as all. Two people join to "4,8", which equals no single id, so the extra
  // option shows both names.
  const value = selectedUsers.join() || ALL;
  const isOffered = value === ALL || offered.some(({ id }) => String(id) === value);
  // Looked up among all people, not just those offered, so that an inactive member is still named.
  const namesOfChosen = people.filter(({ id }) => selectedUsers.includes(String(id))).map(({ name }) => name);
  return (
    <SelectInput
      size="sm"
      className="w-auto min-w-37 flex-1 sm:w-40 sm:flex-none"
      aria-label="Members"
      value={value}
      onChange={({ target }) =>
        onChange({ selectedUsers: [target.value], ...(target.value === ALL && { notUser: false }) })
      }
    >
      <option value={ALL}>All Users</option>
      {!isOffered && <option value={value}>{listed(namesOfChosen) || 'Unknown'}</option>}
      {offered.map(({ id, name }) => (
        <option key={id} value={id}>
          {name}
        </option>
      ))}
    </SelectInput>
  );
}
