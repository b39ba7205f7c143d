import { roleOf } from '../session/role.ts';
import { useSelect } from '../store/useAppContext.ts';

/** Whether the person keeps track of promises: their company has switched that on, and guests don't. */
export function useHasCommitments(): boolean {
  const isOn = useSelect('allowedFeatures', (features) => features.includes('commitments'));
  return useSelect('userData', roleOf) !== 'guest_user' && isOn;
}
