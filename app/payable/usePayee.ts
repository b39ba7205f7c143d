import { DEFAULT_USER_COLOR } from '#core/lib/colors.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { findById } from '#core/store/findById.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

/** Gives the name and the colour of who was paid, also of somebody who is no longer listed. */
export function usePayee(): (id: CompanyUser['id']) => { readonly name: string; readonly color: string } {
  const { company_users: people } = useAppContext().state;
  return (id) => {
    const member = findById(people, id);
    if (!member) return { name: 'Unknown', color: 'Black' };
    return { name: member.name, color: member.color?.trim() ? member.color : DEFAULT_USER_COLOR };
  };
}
