import { type ReactNode, useMemo, useSyncExternalStore } from 'react';
import { roleOf } from '../session/role.ts';
import { currentSender } from '../session/session.ts';
import { useAppContext } from '../store/useAppContext.ts';
import { VaultContext } from './useVault.ts';
import { NO_VAULT, vaultOnDemand } from './vaultOnDemand.ts';

interface VaultProviderProps {
  /** Tells the person that the vault was locked since nobody used the page. Always the same function. */
  readonly onIdleLock: () => void;
  readonly children?: ReactNode;
}

const nothing = { now: () => NO_VAULT, open: () => () => {} };

/** Keeps the signed-in person's vault for the life of the page. Only who reads it is drawn again when it changes. */
export function VaultProvider({ onIdleLock, children }: VaultProviderProps) {
  const { userData } = useAppContext().state;
  const hasVault = userData !== undefined && roleOf(userData) !== 'guest_user';
  const signIn = hasVault ? currentSender().signIn : undefined; // another one also when the same person signs in again
  const session = useMemo(() => (signIn === undefined ? nothing : vaultOnDemand(onIdleLock)), [signIn, onIdleLock]);
  const vault = useSyncExternalStore(session.open, session.now);
  return <VaultContext value={vault}>{children}</VaultContext>;
}
