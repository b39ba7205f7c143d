import type { ReactNode } from 'react';
import { Navigate } from 'react-router';
import { settings } from '#core/settings.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** What the staff that runs this deployment sees. Nothing as long as nobody is known. */
export function OperatorsOnly({ children }: { readonly children: ReactNode }) {
  const userId = useSelect('userData', (session) => session?.user_id);
  if (userId === undefined) return null;
  return settings.OPERATOR_USER_IDS.includes(userId) ? children : <Navigate to="/403" replace />;
}
