import { type Call, Refusal } from '../../call.ts';
import type { Records } from '../../records.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import type { ProjectRow } from '../projects/projectRecords.ts';
import { findProject } from '../projects/projects.ts';
import type { VaultKeyRow } from './vaultRecords.ts';

type Asker = Pick<Call, 'records' | 'me'>;

/** Who may have the key of a project's vault: its people, but no guests, no workers and nobody who has left. */
export function teamOf(project: ProjectRow, { projectUsers, companyUsers }: Records): CompanyUserRow[] {
  const joined = projectUsers.filter((link) => link.project_id === project.id).map((link) => link.company_user_id);
  return companyUsers.filter(
    ({ id, company_id, status, user_role }) =>
      joined.includes(id) &&
      company_id === project.owner_company_id &&
      status === 'active' &&
      (user_role === 'admin' || user_role === 'user'),
  );
}

/** The keys that exist of a project's vault. Without any, the vault is not there yet. */
export const keysOf = (project: ProjectRow, { vaultKeys }: Records): VaultKeyRow[] =>
  vaultKeys.filter((key) => key.project_id === project.id);

/** A person's key to a vault. Whoever has left the project keeps it on record, yet gets it no more. */
export function keyFor(member: CompanyUserRow, project: ProjectRow, records: Records): VaultKeyRow | undefined {
  if (!teamOf(project, records).some(({ id }) => id === member.id)) return undefined;
  return keysOf(project, records).find((key) => key.user_id === member.user_id);
}

/** A project that the person who asks belongs to. Its vault has the same id. */
export function findOwnProject(id: unknown, { records, me }: Asker): ProjectRow {
  const project = findProject(id, { records, me });
  if (teamOf(project, records).some((member) => member.id === me.id)) return project;
  return refuse(403, 'Only people who are in this project can use its vault.', { needs_access: true });
}

/** One whose vault that person can open. */
export function findOpenVault(id: unknown, asker: Asker): ProjectRow {
  const project = findOwnProject(id, asker);
  if (keyFor(asker.me, project, asker.records)) return project;
  return refuse(403, 'You have no key to this vault yet.', { needs_access: true });
}

/** Their master password's public key, which others seal keys for. */
export const publicKeyOf = (userId: number, { vaultUsers }: Records): string | null =>
  vaultUsers.find(({ user_id }) => user_id === userId)?.public_key ?? null;

/** Ends the request. Pages show `error`; 403 tells them that the person is shut out of the vault. */
export function refuse(status: number, error: string, fields: Readonly<Record<string, unknown>> = {}): never {
  throw new Refusal(status, error, { error, ...fields });
}
