import { useCallback, useRef } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { BrowserVaultItem } from '#core/records/vault.ts';
import { getBrowserVaultItems } from '#core/services/vault.ts';
import { useVault } from '#core/vault/useVault.ts';
import { type LoadState, useRequest } from '#ui/loading/useRequest.ts';
import { toastWarning } from '#ui/toasts/toasts.ts';
import { type LegacyItem, openLegacyItems } from './openLegacyItems.ts';

const FAILED = 'Failed to load vault items';

interface LegacyItems extends LoadState<readonly LegacyItem[]> {
  /** Takes away what came from a vault that the person is shut out of. */
  readonly drop: (vaultId: BrowserVaultItem['vault_id']) => void;
}

/** The opened logins of all projects. Whoever uses it goes when the vault is locked, and they with it. */
export function useLegacyItems(): LegacyItems {
  const { getProjectVaultKey } = useVault();
  const told = useRef(0);

  const { data, isLoading, reload, change } = useRequest<{ readonly items?: readonly LegacyItem[] }>(
    'vault items',
    async (signal) => {
      const answer = await getBrowserVaultItems();
      if (!answer.success) {
        console.warn(`${FAILED}:`, answer.error);
        // Whom the server shuts out of all vaults keeps nothing of what was open before.
        return Number(answer.status) === 403 ? { success: true } : answer;
      }
      const { items, unopened } = await openLegacyItems(answer.items ?? [], getProjectVaultKey, signal);
      if (unopened !== told.current && !signal.aborted) warnOfUnopened(unopened);
      told.current = unopened;
      return { success: true, items };
    },
  );

  const drop = useCallback<LegacyItems['drop']>(
    (vaultId) => change((now) => ({ ...now, items: now.items?.filter(({ vault_id }) => !sameId(vault_id, vaultId)) })),
    [change],
  );
  // Nobody is told that a list could not be brought up to date: it is tried again with the connection.
  const hasFailed = !isLoading && !data?.items;
  return { data: data?.items, failure: hasFailed ? FAILED : undefined, isLoading, reload, drop };
}

function warnOfUnopened(unopened: number): void {
  if (unopened === 0) return;
  console.warn('Failed to decrypt vault item:', `${unopened} without a key that opens`);
  toastWarning(`${unopened} vault ${unopened === 1 ? 'item' : 'items'} could not be decrypted`);
}
