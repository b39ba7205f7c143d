import { sameId } from '../lib/sameId.ts';
import type { VaultMember } from '../records/vault.ts';
import { readSession } from '../session/session.ts';
import { ownRecord } from './ownRecord.ts';

/** What opens the vault together with its password. Only the public key is not sealed. */
export interface StoredKeys {
  readonly publicKey: string;
  readonly encryptedPrivateKey: string;
  readonly salt: string;
  /** Missing on a device that had its keys from the server, as is its id. */
  readonly devicePrivateKey?: string;
  readonly deviceId?: number;
  /** The private key was opened here, and this public key follows from it. */
  readonly isProven?: boolean;
}

export const storedKeys = ownRecord<StoredKeys>('vault_keys');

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
