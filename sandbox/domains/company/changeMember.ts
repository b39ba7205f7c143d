import { type Call, found, invalid, Refusal } from '../../call.ts';
import { change } from '../../rows.ts';
import { amount, line, oneOf, readFields, required, Unreadable } from '../../sentFields.ts';
import { findAccount, isAddress } from '../accounts/accounts.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';

type Field = keyof typeof READERS;

/** What a member may be given. */
const READERS = {
  name: (value: unknown) => required(line(value)),
  email: (value: unknown) => {
    const address = line(value) ?? '';
    if (address && !isAddress(address)) throw new Unreadable();
    return address;
  },
  user_role: oneOf('admin', 'user', 'guest_user', 'worker'),
  status: oneOf('active', 'inactive'),
  aliases: line,
  address: line,
  phone: line,
  color: line,
  timezone: line,
  default_user_rate: amount,
  default_multiplier: amount,
} satisfies { [Name in keyof CompanyUserRow]?: (value: unknown) => CompanyUserRow[Name] };

/** Owners alone decide these, for themselves too. */
const OWNERS_DECIDE: readonly Field[] = ['user_role', 'status', 'default_user_rate', 'default_multiplier'];

/** The member whom the path names. */
export function findMember({ records, me, path }: Call): CompanyUserRow {
  return found(
    records.companyUsers.find((row) => row.id === Number(path.id) && row.company_id === me.company_id),
    'Member',
  );
}

/** Gives that member the fields that were sent. */
export function changeMember(call: Call): CompanyUserRow {
  const { records, me, sent } = call;
  const member = findMember(call);
  const isAllowed = member.id === me.id && OWNERS_DECIDE.every((field) => sent[field] === undefined);
  if (me.user_role !== 'admin' && !isAllowed) throw new Refusal(403, 'Only an owner can change this.');

  const changes = readFields(READERS, sent);
  const isPrimary = records.companies.some((company) => company.primary_owner_id === member.id);
  const next = { ...member, ...changes };
  if (isPrimary && (next.user_role !== 'admin' || next.status !== 'active')) {
    throw new Refusal(422, 'The primary owner of a company stays an active admin.');
  }
  return change(records.companyUsers, member, { ...changes, user_id: accountOf(next, call) });
}

/** Vendors may have no address. The first that they are given is the one they sign in with, once they may. */
function accountOf({ id, user_id, company_id, email, user_role }: CompanyUserRow, { records }: Call): number {
  const account = records.users.find((row) => row.id === user_id)!;
  if (account.email) return user_id;
  if (!email) {
    if (user_role !== 'worker') throw invalid({ email: ['Whoever signs in needs an e-mail address.'] });
    return user_id;
  }
  const known = findAccount(records, email);
  if (!known) return change(records.users, account, { email }).id;
  if (records.companyUsers.some((row) => row.company_id === company_id && row.user_id === known.id && row.id !== id)) {
    throw invalid({ email: ['This address belongs to somebody in your company.'] });
  }
  return known.id;
}
