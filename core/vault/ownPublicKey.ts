import { sameId } from '../lib/sameId.ts';
import type { VaultMember } from '../records/vault.ts';
import { readSession } from '../session/session.ts';
import { storedKeys } from './storedKeys.ts';

/**
 * The key that seals what only the signed-in person may open, also while their vault is locked. None before they have
 * opened it in this browser: until then the server alone says whose key it is.
 */
export function ownPublicKey(): string | undefined {
  const keys = storedKeys.read();
  return keys?.isProven ? keys.publicKey : undefined;
}

/** The key that seals for one of a vault's people. The server is asked for those of colleagues alone. */
export function publicKeyFor({ user_id, public_key }: VaultMember): string | null | undefined {
  return sameId(user_id, readSession()?.user_id) ? ownPublicKey() : public_key;
}
