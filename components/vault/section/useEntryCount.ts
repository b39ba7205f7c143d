import { useState } from 'react';
import { getSharedEntries, needsVaultAccess, type SharedEntries, type VaultResource } from '#core/services/vault.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/**
 * How many entries are kept with a file, link or note. Without the key only the shared ones are known; whoever lists them
 * all hands that number in.
 */
export function useEntryCount(resource: VaultResource, onRefused: () => void) {
  const [listed, setListed] = useState<number>();
  const { data, isLoading } = useRequest<SharedEntries>(`${resource.resource_type} ${resource.id}`, async (signal) => {
    const answer = await getSharedEntries(resource);
    if (!signal.aborted && needsVaultAccess(answer)) onRefused();
    return answer;
  });
  const shared = data ? data.vault_logins.length + data.vault_notes.length : 0;
  const known = listed ?? (isLoading ? undefined : shared);
  // The number of the former file stays until the next one is known, so that the line stands still.
  const [count, setCount] = useState(0);
  if (known !== undefined && known !== count) setCount(known);
  return { count: known ?? count, areListed: listed !== undefined, onCount: setListed };
}
