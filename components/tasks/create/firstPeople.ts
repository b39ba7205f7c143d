import { useMemo } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';

const NOBODY: readonly number[] = [];

/** Who is on a new task before anybody is named: in the person's own lists the person, elsewhere nobody. */
export function useFirstPeople(isForMe: boolean): readonly number[] {
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  return useMemo(() => (isForMe && me ? [me] : NOBODY), [isForMe, me]);
}

/** The people after the first choice: whoever is added replaces those that were only there by default. */
export const takePlaceOf = (first: readonly number[], chosen: readonly number[]): readonly number[] =>
  chosen.length > first.length ? chosen.filter((id) => !first.includes(id)) : chosen;
