import { useState } from 'react';
import { explained } from '#core/api/explained.ts';
import type { ApiKey } from '#core/records/settings.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { revokeApiKey } from './revokeApiKey.ts';

/** Revokes a key and says how that went. Whoever is signed in by it is signed out. */
export function useRevoke(apiKey: ApiKey, onChanged: () => Promise<void>) {
  const { expireSession } = useAppContext();
  const [isRevoking, setIsRevoking] = useState(false);
  const revoke = async () => {
    setIsRevoking(true);
    const answer = await revokeApiKey(apiKey);
    if (answer.success) {
      toastSuccess(`Revoked "${apiKey.name}"`);
      if (apiKey.is_current) return expireSession(); // the session could be renewed, and outlive its key
    } else toastFailure(explained(answer), 'Failed to revoke');
    await onChanged();
    setIsRevoking(false);
  };
  return { isRevoking, revoke };
}
