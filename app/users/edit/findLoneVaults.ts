import { sameId } from '#core/lib/sameId.ts';
import { withFewAtOnce } from '#core/lib/withFewAtOnce.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { getProjectVaults, getVaultMembers } from '#core/services/vault.ts';

/**
 * The projects whose vault nobody but this person can open. Only people of a project are told who has its key, so those
 * that the viewer isn't in are not among them. Nothing when it can't be learnt.
 */
export async function findLoneVaults(userId: CompanyUser['user_id'], viewerId: number): Promise<string[] | undefined> {
  const answer = await getProjectVaults();
  if (!answer.success) return undefined;
  const isOwn = sameId(userId, viewerId);
  const lone: string[] = [];
  let isSure = true;
  await withFewAtOnce(
    answer.data.filter(({ has_access }) => has_access === isOwn), // else the viewer has a key as well, or this person none
    async ({ project_id, project_name }) => {
      const vault = await getVaultMembers(project_id);
      if (!vault.success) return void (isSure = false);
      const holders = vault.members.filter(({ has_access }) => has_access);
      if (holders.length === 1 && sameId(holders[0]!.user_id, userId)) lone.push(project_name);
    },
  );
  return isSure ? lone : undefined;
}
