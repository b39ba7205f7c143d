import { type Call, found, invalid, Refusal } from '../../call.ts';
import type { CompanyUserRow } from '../../demo/people.ts';
import { change } from '../../rows.ts';
import { isAddress } from '../accounts/accounts.ts';

type Field = keyof typeof READERS;

/** What a member may be given, and how each text is read; undefined: it cannot be that. */
const READERS = {
  name: (typed: string) => typed || undefined,
  email: (typed: string) => (typed === '' || isAddress(typed) ? typed : undefined),
  user_role: oneOf('admin', 'user', 'guest_user', 'worker'),
  status: oneOf('active', 'inactive'),
  aliases: optional,
  address: optional,
  phone: optional,
  color: optional,
  timezone: optional,
  default_user_rate: amount,
  default_multiplier: amount,
} satisfies { [Name in keyof CompanyUserRow]?: (typed: string) => CompanyUserRow[Name] | undefined };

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
  const fields = (Object.keys(READERS) as Field[]).filter((field) => sent[field] !== undefined);
  const isAllowed = member.id === me.id && !fields.some((field) => OWNERS_DECIDE.includes(field));
  if (me.user_role !== 'admin' && !isAllowed) throw new Refusal(403, 'Only an owner can change this.');

  const changes: Partial<CompanyUserRow> = Object.fromEntries(fields.map((field) => [field, read(field, sent[field])]));
  const isPrimary = records.companies.some((company) => company.primary_owner_id === member.id);
  const next = { ...member, ...changes };
  if (isPrimary && (next.user_role !== 'admin' || next.status !== 'active')) {
    throw new Refusal(422, 'The primary owner of a company stays an active admin.');
  }
  return change(records.companyUsers, member, changes);
}

function read(field: Field, sent: unknown): unknown {
  const value = READERS[field](String(sent ?? '').trim());
  if (value === undefined) throw invalid({ [field]: [`The ${field.replaceAll('_', ' ')} is missing or not valid.`] });
  return value;
}

function oneOf<Value extends string>(...values: readonly Value[]) {
  return (typed: string) => values.find((value) => value === typed);
}

function optional(typed: string): string | null {
  return typed || null;
}

function amount(typed: string): number | null | undefined {
  if (typed === '') return null;
  const number = Number(typed);
  return Number.isFinite(number) && number >= 0 ? number : undefined;
}
