import type { VaultAccessRequest } from '#core/records/vault.ts';
import { getVaultAccessRequests } from '#core/services/vault.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** Those that the person may answer. */
export function useAccessRequests() {
  return useRequest<{ readonly requests: readonly VaultAccessRequest[] }>('access requests', async () => {
    const answer = await getVaultAccessRequests();
    if (answer.success) return { success: true, requests: answer.data };
    console.error('Failed to load pending requests:', answer.error);
    return answer;
  });
}
