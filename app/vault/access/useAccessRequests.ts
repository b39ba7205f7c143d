import { useCallback } from 'react';
import type { VaultAccessRequest } from '#core/records/vault.ts';
import { getVaultAccessRequests } from '#core/services/vault.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

interface Pending {
  readonly requests: readonly VaultAccessRequest[];
}

const NONE: Pending['requests'] = [];

/** Those that the person may answer; none while it is not known. */
export function useAccessRequests() {
  const { data, isLoading, reload, change } = useRequest<Pending>('access requests', async () => {
    const answer = await getVaultAccessRequests();
    if (answer.success) return { success: true, requests: answer.data };
    console.warn('Failed to load pending requests:', answer.error);
    return answer;
  });
  return {
    requests: data?.requests ?? NONE,
    isLoading,
    reload: useCallback(() => void reload(), [reload]),
    remove: useCallback(
      (id: VaultAccessRequest['id']) =>
        change((now) => ({ ...now, requests: now.requests.filter((request) => request.id !== id) })),
      [change],
    ),
  };
}
