import { useState } from 'react';
import { getSharedEntries, needsVaultAccess, type VaultResource } from '#core/services/vault.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/**
 * How many entries are kept with a file, link or note. Without the key only the shared ones are known; whoever lists them
 * all hands that number in.
 */
export function useEntryCount(resource: VaultResource, onRefused: () => void) {
  const [listed, setListed] = useState<number>();
  const name = `${resource.resource_type} ${resource.id}`;
  const { data, isLoading } = useRequest<{ readonly shared: number }>(name, async (signal) => {
    const answer = await getSharedEntries(resource);
    if (!signal.aborted && needsVaultAccess(answer)) onRefused();
    if (!answer.success) return answer;
    return { success: true, shared: answer.vault_logins.length + answer.vault_notes.length }; // the entries don't stay here
  });
  const known = listed ?? (isLoading ? undefined : (data?.shared ?? 0));
  // The number of the former file stays until the next one is known, so that the line stands still.
  const [count, setCount] = useState(0);
  if (known !== undefined && known !== count) setCount(known);
  return { count: known ?? count, areListed: listed !== undefined, onCount: setListed };
}
