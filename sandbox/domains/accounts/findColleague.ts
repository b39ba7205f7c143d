import type { CompanyRole } from '#core/records/person.ts';
import type { Call } from '../../call.ts';
import { findAccount, readAddress } from './accounts.ts';
import type { CompanyUserRow } from './peopleRecords.ts';

/** Whoever in the company signs in with an address, else whom the company knows by it. */
export function findColleague(email: unknown, { records, me }: Call): CompanyUserRow | undefined {
  const colleagues = records.companyUsers.filter((row) => row.company_id === me.company_id);
  const account = findAccount(records, email);
  return (
    colleagues.find((row) => row.user_id === account?.id) ??
    colleagues.find((row) => readAddress(row.email) === readAddress(email))
  );
}

/** Lists may hide them. */
export const describeColleague = ({ name, status, user_role }: CompanyUserRow) =>
  `This address belongs to ${name}, who is ${status === 'inactive' ? 'not active now' : ROLE_NAMES[user_role]}.`;

const ROLE_NAMES: Record<CompanyRole, string> = {
  admin: 'in your company already',
  user: 'in your company already',
  guest_user: 'a guest user',
  worker: 'a vendor',
};
