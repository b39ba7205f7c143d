import { NAV_MENU, NAV_MENU_GROUPS, type NavEntry, type NavGroup } from '#core/navigation/navMenu.ts';
import type { CompanyFeature } from '#core/records/company.ts';
import type { UserData } from '#core/records/person.ts';

export interface Navigation {
  readonly top: readonly NavEntry[];
  readonly groups: readonly (NavGroup & {
    readonly entries: readonly NavEntry[];
    /** Where the group's own button leads. */
    readonly main: NavEntry;
  })[];
}

/** Pages of features that a company can switch off. */
const OPTIONAL: Readonly<Record<string, CompanyFeature>> = { '/job-board': 'job-board', '/crm': 'crm' };

/** What the header offers to a role, in the order of the tables; nothing while the role is unknown. */
export function navigationFor(
  role: UserData['role'] | undefined,
  allowedFeatures: readonly CompanyFeature[],
): Navigation {
  const admits = ({ roles }: Pick<NavEntry, 'roles'>) => role !== undefined && roles.includes(role);
  const shown = NAV_MENU.filter((entry) => {
    const feature = OPTIONAL[entry.link];
    return admits(entry) && (!feature || allowedFeatures.includes(feature));
  });
  return {
    top: shown.filter(({ group }) => group === 'top'),
    groups: NAV_MENU_GROUPS.filter(admits).flatMap((group) => {
      const entries = shown.filter((entry) => entry.group === group.group);
      const main = entries.find((entry) => entry.isGroupDefault) ?? entries[0];
      return main ? [{ ...group, entries, main }] : [];
    }),
  };
}
