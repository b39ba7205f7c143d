import { loadOnDemand } from '#core/lib/loadOnDemand.ts';

const TEXT = 'Vault locked due to inactivity';

export function tellVaultLocked(): void {
  loadOnDemand(() => import('./openVaultLockedDialog.tsx')).then(
    ({ openVaultLockedDialog }) => openVaultLockedDialog(TEXT),
    () => alert(TEXT), // a machine that wakes up may have no connection yet
  );
}
