/*
 * Turns stored, sealed keys into usable ones, and refuses in a fixed order: first a damaged
 * record, then a wrong password, last a public key that does not follow from the private one. The
 * order lets each refusal name its real cause.
 */
import { fromBase64 } from '../lib/vault/base64.ts';
import { decryptPrivateKey, publicKeyOf, WRONG_PASSWORD } from '../lib/vault/vaultCrypto.ts';
import type { OpenKeys } from './createKeyring.ts';
import type { StoredKeys } from './storedKeys.ts';
import { INVALID_PASSWORD, VaultError } from './VaultError.ts';

/** A nonce, the key and its tag. */
const SEALED_KEY_BYTES = 72;

/** Whether a password can open the keys at all. */
export function areWhole(keys: Partial<StoredKeys>): keys is StoredKeys {
  // `lengthOf` gives 0 for a missing or unreadable text, so both fail here like one of the wrong
  // length.
  return lengthOf(keys.encryptedPrivateKey) === SEALED_KEY_BYTES && lengthOf(keys.salt) > 0;
}

/** Opens the person's keys with their master password. */
export async function openStoredKeys(stored: StoredKeys, password: string): Promise<OpenKeys> {
  const { publicKey, encryptedPrivateKey, salt, devicePrivateKey } = stored;
  if (!areWhole(stored)) {
    console.error('The sealed key of a vault is damaged'); // support hears of it
    throw new VaultError(
      'The key of your vault arrived damaged, so no password can open it. Please ask support for help.',
    );
  }
  const open = (sealed: string) => decryptPrivateKey(sealed, password, salt);
  // Only the person's own key is essential. A device key that does not open becomes undefined and
  // the rest goes on.
  const [privateKey, deviceKey] = await Promise.all([
    open(encryptedPrivateKey).catch((error: Error) => {
      // Only the wrong password gets the known message; other errors pass through unchanged.
      throw error.message === WRONG_PASSWORD ? new VaultError(INVALID_PASSWORD) : error;
    }),
    devicePrivateKey ? open(devicePrivateKey).catch(() => undefined) : undefined,
  ]);
  if (publicKeyOf(privateKey) !== publicKey) {
    console.error('The public key of a vault does not belong to its private key');
    throw new VaultError(
      'The public key that the server has for you is not yours. Your vault stays locked, since others could open what is saved next. Please ask support for help.',
    );
  }
  return { publicKey, privateKey, devicePrivateKey: deviceKey };
}

function lengthOf(base64: string | undefined): number {
  try {
    return fromBase64(base64 ?? '').length;
  } catch {
    // No base64 counts as empty, so callers need no error handling of their own.
    return 0;
  }
}
