import type { CompanyUser, PendingInvite } from '#core/records/person.ts';

export type PeopleTab = CompanyUser['status'] | 'pending';

type Shown = Pick<CompanyUser, 'user_role'>;

/** What a list shows while guests are hidden, or all of it. */
const withoutGuests = <Person extends Shown>(people: readonly Person[], showsGuests: boolean): readonly Person[] =>
  showsGuests ? people : people.filter(({ user_role }) => user_role !== 'guest_user');

/** The rows of each tab; none of a list that isn't there yet. */
export function shownPeople(
  members: readonly CompanyUser[] | undefined,
  invites: readonly PendingInvite[] | undefined,
  showsGuests: boolean,
) {
  const shown = members && withoutGuests(members, showsGuests);
  return {
    active: shown?.filter(({ status }) => status === 'active'),
    inactive: shown?.filter(({ status }) => status === 'inactive'),
    pending: invites && withoutGuests(invites, showsGuests),
  };
}
