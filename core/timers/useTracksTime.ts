import { roleOf } from '../session/role.ts';
import { useSelect } from '../store/useAppContext.ts';

/** Whether the person records time. A client's guests don't: they see what was recorded for them. */
export function useTracksTime(): boolean {
  return useSelect('userData', roleOf) !== 'guest_user';
}
