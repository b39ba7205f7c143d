import { sameId } from '#core/lib/sameId.ts';
import { within } from '#core/lib/within.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import { getVaultMembers } from '#core/services/vault.ts';
import { membersNow } from './changeMembers.ts';
import { projectRecords } from './projectRecords.ts';

const PATIENCE_MS = 3000;

/** Whether somebody is the last one in a project with the key to its vault. Where nobody can say so in time, they aren't. */
export async function isLastKeeper(projectId: Project['id'], personId: CompanyUser['id']): Promise<boolean> {
  const answer = await within(PATIENCE_MS, getVaultMembers(projectId));
  const isOutside = answer?.success === false && Number(answer.status) === 403;
  if (!answer || (!answer.success && !isOutside)) return false;
  const ids = membersNow(projectId);
  const members = projectRecords.of(projectId)?.project_users.filter(({ id }) => ids.includes(id)) ?? [];
  const keepers = members.filter(
    ({ user_id, status, user_role }) =>
      answer.success
        ? answer.members.some((member) => member.has_access && sameId(member.user_id, user_id))
        : status === 'active' && (user_role === 'admin' || user_role === 'user'), // an owner from outside learns no more
  );
  return keepers.length === 1 && sameId(keepers[0]!.id, personId);
}
