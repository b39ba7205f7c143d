import { type CompanyUser, withName } from '#core/records/person.ts';

const { compare } = new Intl.Collator();

/** By name, those without one first. */
export const nameMembers = (members: readonly CompanyUser[]): readonly CompanyUser[] =>
  members.toSorted((one, other) => compare(one.name, other.name)).map(withName);

/** As the list was loaded, also where somebody has another name since. Whoever came later stands above, the last one first. */
export function byNameAtLoad(
  members: readonly CompanyUser[],
  loaded: readonly CompanyUser[] | undefined,
): readonly CompanyUser[] {
  const places = new Map((loaded ?? nameMembers(members)).map(({ id }, at) => [id, at]));
  const placeOf = ({ id }: CompanyUser) => places.get(id) ?? -1;
  return members.toReversed().toSorted((one, other) => placeOf(one) - placeOf(other));
}
