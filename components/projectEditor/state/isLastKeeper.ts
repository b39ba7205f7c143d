import { isUnanswered } from '#core/api/isUnanswered.ts';
import { sameId } from '#core/lib/sameId.ts';
import { within } from '#core/lib/within.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import { getVaultMembers } from '#core/services/vault.ts';
import { memberIdsOf } from './changeMembers.ts';
import { projectRecords } from './projectRecords.ts';

const PATIENCE_MS = 3000;

/** Whether somebody is the last one in a project with the key to its vault; nothing where nobody can say so, or not in time. */
export async function isLastKeeper(
  projectId: Project['id'],
  personId: CompanyUser['id'],
): Promise<boolean | undefined> {
  const answer = await within(PATIENCE_MS, getVaultMembers(projectId));
  if (!answer || (!answer.success && isUnanswered(answer))) return undefined;
  const ids = memberIdsOf(projectId);
  const members = projectRecords.of(projectId)?.project_users.filter(({ id }) => ids.includes(id)) ?? [];
  if (!answer.success) {
    if (Number(answer.status) !== 403) return false; // there is no vault
    // An owner from outside learns only who may have a key.
    const { status, user_role } = members.find(({ id }) => sameId(id, personId)) ?? {};
    return status === 'active' && (user_role === 'admin' || user_role === 'user') ? undefined : false;
  }
  const keepers = members.filter(({ user_id }) =>
    answer.members.some((member) => member.has_access && sameId(member.user_id, user_id)),
  );
  return keepers.length === 1 && sameId(keepers[0]!.id, personId);
}
