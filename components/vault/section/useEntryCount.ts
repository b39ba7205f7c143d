import { getSharedEntries, needsVaultAccess, type SharedEntries, type VaultResource } from '#core/services/vault.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** How many entries people share for a file, link or note. It takes no key to know. */
export function useEntryCount(resource: VaultResource, onRefused: () => void) {
  const { data, previous, isLoading } = useRequest<SharedEntries>(
    `${resource.resource_type} ${resource.id}`,
    async (signal) => {
      const answer = await getSharedEntries(resource);
      if (!signal.aborted && needsVaultAccess(answer)) onRefused();
      return answer;
    },
  );
  // Those of the former one until the answer is there: the line with the number stands still.
  const shown = data ?? (isLoading ? previous : undefined);
  return shown ? shown.vault_logins.length + shown.vault_notes.length : 0;
}
