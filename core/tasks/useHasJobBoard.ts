import { roleOf } from '../session/role.ts';
import { useSelect } from '../store/useAppContext.ts';

/** Whether the person can offer tasks to the team: their company may have switched that off, and guests are no part of it. */
export function useHasJobBoard(): boolean {
  const isOn = useSelect('allowedFeatures', (features) => features.includes('job-board'));
  return useSelect('userData', roleOf) !== 'guest_user' && isOn;
}
