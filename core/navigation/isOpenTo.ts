import type { UserData } from '../records/person.ts';
import { NAV_MENU } from './navMenu.ts';

/** Whether a role may see the page at a path. An entry of the navigation also decides for the pages below its own. */
export function isOpenTo(role: UserData['role'] | undefined, path: string): boolean {
  const entry = NAV_MENU.find(({ link }) => path.toLowerCase().startsWith(link)); // routes match in any letter case
  return !role || !entry || entry.roles.includes(role);
}
