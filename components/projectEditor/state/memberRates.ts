import type { Project, ProjectUser } from '#core/records/project.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { updateProjectUser } from '#core/services/projects.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { projectRecords } from './projectRecords.ts';

/** Takes over what was saved of a membership. */
export function takeRate(store: AppStore, projectId: Project['id'], membershipId: number, rate: number | null): void {
  projectRecords.change(store, projectId, (now) => ({
    ...now,
    project_users: now.project_users.map((member) =>
      member.pivot.id === membershipId ? { ...member, pivot: { ...member.pivot, default_user_rate: rate } } : member,
    ),
  }));
}

/** Gives people who were put back into a project the rates that went with their former memberships. */
export async function giveRatesBack(
  store: AppStore,
  projectId: Project['id'],
  former: readonly ProjectUser[] = [],
): Promise<{ readonly success: true } | ServiceFailure> {
  for (const { company_user_id, default_user_rate } of former) {
    const members = projectRecords.of(projectId)?.project_users;
    const now = members?.find((member) => member.id === company_user_id)?.pivot;
    // A membership that never ended has its rate still, and in a new one a colleague may have set another.
    if (!now || now.default_user_rate !== null || default_user_rate === null) continue;
    const answer = await updateProjectUser({ id: now.id, default_user_rate });
    if (!answer.success) return answer;
    takeRate(store, projectId, now.id, default_user_rate);
  }
  return { success: true };
}
