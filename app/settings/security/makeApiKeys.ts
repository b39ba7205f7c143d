import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { ApiKey } from '#core/records/settings.ts';
import { createApiToken, getApiTokens } from '#core/services/apiTokens.ts';
import { withReason } from './withReason.ts';

interface Made {
  readonly token?: string;
  /** Keys that an unanswered try has made after all: nobody has their secrets. */
  readonly lost: readonly ApiKey['id'][];
  /** Why there is no key. */
  readonly failure?: ServiceFailure;
}

/** Gives what issues keys, and finds those whose answer, and with it the secret, got lost. */
export function makeApiKeys(): (name: string) => Promise<Made> {
  let unanswered: { readonly name: string; readonly known: ReadonlySet<ApiKey['id']> } | undefined;
  /** One that was used was made in another window: somebody has its secret. */
  const findLost = (keys: readonly ApiKey[]) =>
    keys
      .filter((key) => key.name === unanswered?.name && !unanswered.known.has(key.id) && !key.last_used_at)
      .map(({ id }) => id);

  return async (name) => {
    const before = await getApiTokens();
    if (!before.success) return { lost: [], failure: withReason(before) };
    const lost = findLost(before.tokens); // the server may have taken its time
    unanswered = { name, known: new Set(before.tokens.map(({ id }) => id)) };
    const answer = await createApiToken(name);
    if (answer.success || !isUnanswered(answer)) {
      unanswered = undefined;
      return answer.success ? { token: answer.token, lost } : { lost, failure: withReason(answer) };
    }
    const now = await getApiTokens();
    const made = now.success ? findLost(now.tokens) : [];
    if (made.length === 0) return { lost, failure: answer };
    unanswered = undefined;
    return { lost: [...lost, ...made] };
  };
}
