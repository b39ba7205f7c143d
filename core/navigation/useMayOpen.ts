import { roleOf } from '../session/role.ts';
import { useSelect } from '../store/useAppContext.ts';
import { isOpenTo } from './isOpenTo.ts';

/** Whether the page at a path is open to the signed-in person's role. What would lead to a refusal is left out. */
export function useMayOpen(path: string): boolean {
  return useSelect('userData', (session) => isOpenTo(roleOf(session), path));
}
