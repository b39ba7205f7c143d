import { isStillThere } from '#core/api/isStillThere.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { ApiKey } from '#core/records/settings.ts';
import { deleteApiToken, getApiTokens } from '#core/services/apiTokens.ts';
import { withReason } from './withReason.ts';

/** Revokes a key. After a lost answer it looks whether the key is gone. */
export async function revokeApiKey({ id, is_current }: ApiKey): Promise<ServiceResult<object>> {
  const answer = await deleteApiToken(id);
  if (!isStillThere(answer)) return { success: true };
  if (!isUnanswered(answer)) return withReason(answer);
  const now = await getApiTokens();
  // Without its key the server no longer knows the session.
  const isGone = now.success ? now.tokens.every((key) => key.id !== id) : is_current && Number(now.status) === 401;
  return isGone ? { success: true } : answer;
}
