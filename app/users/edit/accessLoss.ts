import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { MemberForm } from './memberForm.ts';

type Access = Pick<MemberForm, 'user_role' | 'status'>;

const runsCompany = ({ user_role, status }: Access) => status === 'active' && user_role === 'admin';
const signsIn = ({ user_role, status }: Access) => status === 'active' && user_role !== 'worker';
/** Guests and vendors get no key to a vault. */
export const opensVaults = ({ user_role, status }: Access) =>
  status === 'active' && (user_role === 'admin' || user_role === 'user');

/** What a change takes from somebody. */
export function accessLoss(before: Access, after: Access) {
  const loses = (has: (access: Access) => boolean) => has(before) && !has(after);
  return { admin: loses(runsCompany), signIn: loses(signsIn), vaults: loses(opensVaults) };
}

/** Whether nobody would be left who could let the others in again. */
export function isLastAdmin(members: readonly CompanyUser[], id: CompanyUser['id']): boolean {
  return !members.some((member) => !sameId(member.id, id) && runsCompany(member));
}
