import { useSelect } from '#core/store/useAppContext.ts';

/** Whether the person looks at the company from a client's side. */
export const useIsGuest = (): boolean => useSelect('userData', (me) => me?.role === 'guest_user');
