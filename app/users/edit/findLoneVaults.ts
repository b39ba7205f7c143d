import { sameId } from '#core/lib/sameId.ts';
import { withFewAtOnce } from '#core/lib/withFewAtOnce.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import { getProjectVaults, getVaultMembers } from '#core/services/vault.ts';
import { opensVaults } from './accessLoss.ts';

/** What the viewer knows of the company. */
export interface Company {
  readonly members: readonly CompanyUser[];
  readonly projects: readonly Project[];
  /** Their company user id. */
  readonly viewerId: CompanyUser['id'];
}

/**
 * The projects whose vault nobody but this person can open. The server tells only people of a project who has its key: of
 * the others it is known where nobody else works on them. Nothing when it can't be learnt.
 */
export async function findLoneVaults(
  { id, user_id }: Pick<CompanyUser, 'id' | 'user_id'>,
  { members, projects, viewerId }: Company,
): Promise<string[] | undefined> {
  const answer = await getProjectVaults();
  if (!answer.success || (projects.length === 0 && answer.data.length > 0)) return undefined;
  const isOwn = sameId(id, viewerId);
  const team = new Set(members.filter(opensVaults).map((member) => member.id));
  const lone: string[] = [];
  let isSure = true;
  await withFewAtOnce(
    // Else nobody has a key, the viewer has one as well, or this person none.
    answer.data.filter(({ has_access, vault_uninitialized }) => !vault_uninitialized && has_access === isOwn),
    async ({ project_id, project_name }) => {
      const users = projects.find((project) => project.id === project_id)?.users ?? [];
      const people = users.map(({ company_user_id }) => company_user_id).filter((one) => team.has(one));
      if (!people.includes(id)) return;
      if (people.length === 1) return void lone.push(project_name);
      if (!people.includes(viewerId)) return;
      const vault = await getVaultMembers(project_id);
      if (!vault.success) return void (isSure = false);
      const holders = vault.members.filter(({ has_access }) => has_access);
      if (holders.length === 1 && sameId(holders[0]!.user_id, user_id)) lone.push(project_name);
    },
  );
  return isSure ? lone : undefined;
}
