import { beginSettingsLoad } from '#core/company/changeCompanySettings.ts';
import { startStopwatch } from '#core/lib/clock.ts';
import { usableStatuses } from '#core/lib/statuses.ts';
import { loadUnreadCounts } from '#core/realtime/loadUnreadCounts.ts';
import type { Changelog } from '#core/records/changelog.ts';
import { type CompanyUser, withName } from '#core/records/person.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { type Bootstrap, bootstrapEnabled, getBootstrap } from '#core/services/bootstrap.ts';
import { getChangelog } from '#core/services/changelog.ts';
import { loadClients, seedClientsCache } from '#core/services/clients.ts';
import { getCompanySettings } from '#core/services/companies.ts';
import { loadUsers } from '#core/services/members.ts';
import { loadOnlyProjects } from '#core/services/projects.ts';
import { getStatusLists, seedStatusListsCache } from '#core/services/statusLists.ts';
import { getSupportTickets } from '#core/services/supportTickets.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { takeLoaded } from '#core/store/takeLoaded.ts';

type Store = Pick<AppStore, 'now' | 'batch' | 'setItem' | 'setItemFn'>;

/** The request that loads each section by itself, without the bundle. */
const REQUESTS: Readonly<
  Record<keyof Bootstrap, (options: { readonly force: boolean }) => Promise<ServiceResult<object>>>
> = {
  clients: loadClients,
  projects: () => loadOnlyProjects(),
  users: () => loadUsers(),
  status_list: getStatusLists,
  support_task: getSupportTickets,
  company_settings: () => getCompanySettings(),
  changelog: getChangelog,
};

export type WorkspaceSection = keyof Bootstrap;

/**
 * Fills the state with what every page of the signed-in person needs, and hands over what has changed in the product. A
 * section whose request fails stays as it is, and so it does when the person has signed out since. Resolves to those that
 * failed, which can be asked for again as `missing`.
 */
export async function loadWorkspace(
  store: Store,
  showNews: (news: Changelog) => void,
  missing?: readonly WorkspaceSection[],
): Promise<readonly WorkspaceSection[]> {
  const membersBefore = store.now().company_users;
  const takeSettings = beginSettingsLoad(store);
  function take(sections: Bootstrap): void {
    store.batch(() => {
      takeSections(store, sections, membersBefore);
      if (sections.company_settings) takeSettings(sections.company_settings);
    });
    if (sections.changelog) showNews(sections.changelog);
  }

  if (!missing) void loadUnreadCounts(store); // the realtime connection sees to later ones
  if (!missing && bootstrapEnabled()) {
    const answer = await getBootstrap();
    if (answer.success) {
      take(answer);
      if (answer.clients) seedClientsCache({ success: true, ...answer.clients });
      if (answer.status_list) seedStatusListsCache({ success: true, ...answer.status_list });
      return [];
    }
    if (answer.signedOut) return [];
    console.warn('bootstrap bundle failed, falling back to individual fetches', answer.error ?? answer.message);
  }
  const names = missing ?? (Object.keys(REQUESTS) as WorkspaceSection[]);
  const failed = await Promise.all(
    names.map(async (name) => {
      const answer = await REQUESTS[name]({ force: missing !== undefined }); // not the failure that was kept
      if (answer.success) take({ [name]: answer });
      return answer.success || answer.signedOut ? [] : [name];
    }),
  );
  return failed.flat();
}

/** A section may come without its list: its own request was refused. */
function takeSections({ setItem, setItemFn }: Store, sections: Bootstrap, membersBefore: readonly CompanyUser[]): void {
  const { clients, projects, users, status_list, support_task } = sections;
  if (clients?.clients) {
    const inOrder = clients.clients.toSorted((a, b) => compare(a.status, b.status) || compare(a.name, b.name));
    setItem('clients', inOrder);
  }
  if (projects?.projects) {
    setItem('projects', projects.projects);
    setItem('projectsAge', startStopwatch());
  }
  if (users?.users) {
    const loaded = users.users.map(withName);
    setItemFn('company_users', (now) => takeLoaded(loaded, now, membersBefore)); // somebody may have changed since
  }
  if (status_list?.statuses) setItem('statusLists', usableStatuses(status_list.statuses));
  if (support_task?.tickets) setItem('myTickets', support_task.tickets);
}

function compare(one: string | null | undefined, other: string | null | undefined): number {
  return (one ?? '').localeCompare(other ?? '');
}
