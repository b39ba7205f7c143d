import { invalid } from '../../call.ts';
import { hashPassword } from '../../passwords.ts';
import type { Records } from '../../records.ts';
import { change, nextId } from '../../rows.ts';
import type { UserRow } from './peopleRecords.ts';

const SHORTEST_PASSWORD = 6;

/** Addresses are typed with blanks around them and in any case. */
export const readAddress = (typed: unknown) =>
  String(typed ?? '')
    .trim()
    .toLowerCase();

/** Mail goes to none that is longer. */
const LONGEST_ADDRESS = 254;

export const isAddress = (address: string) => address.length <= LONGEST_ADDRESS && /^\S+@\S+\.\S+$/.test(address);

/** Two in one field are an address that nobody signs in with, and by which strangers would have us write to others. */
export const isOneAddress = (address: string) => isAddress(address) && !/[,;<>]|@.*@/.test(address);

export function findAccount({ users }: Records, address: unknown): UserRow | undefined {
  return users.find((row) => readAddress(row.email) === readAddress(address));
}

/** The account of somebody new. It belongs to no company yet. */
export function openAccount(records: Records, name: string, email: string, password: unknown): UserRow {
  const account: UserRow = {
    id: nextId(records.users),
    name,
    email,
    password_hash: hashNewPassword(password),
    image_url: null,
    current_company_id: null,
  };
  records.users.push(account);
  return account;
}

/** Whoever knew the old password is out, with the keys that they may have made, and so is every link to a new one. */
export function setPassword(records: Records, account: UserRow, password: unknown): void {
  change(records.users, account, { password_hash: hashNewPassword(password) });
  const isOthers = (row: { readonly user_id: number }) => row.user_id !== account.id;
  endSessions(records, account.id);
  records.apiTokens = records.apiTokens.filter(isOthers);
  records.passwordResets = records.passwordResets.filter(isOthers);
}

export function endSessions(records: Records, userId: UserRow['id']): void {
  records.sessions = records.sessions.filter(({ user_id }) => user_id !== userId);
}

function hashNewPassword(password: unknown): string {
  if (typeof password !== 'string' || password.length < SHORTEST_PASSWORD) {
    throw invalid({ password: [`Password must be at least ${SHORTEST_PASSWORD} characters.`] });
  }
  return hashPassword(password);
}
