import { roleOf } from '#core/session/role.ts';
import { START_STATE } from '#core/store/state.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

/** Whether the account menu leads to the vault. Undefined: it may, once the company's features are known. */
export function useHasVault(): boolean | undefined {
  const { userData, allowedFeatures } = useAppContext().state;
  if (roleOf(userData) === 'guest_user') return false;
  return allowedFeatures === START_STATE.allowedFeatures ? undefined : allowedFeatures.includes('vault');
}
