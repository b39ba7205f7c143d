import { fromBase64 } from '../lib/vault/base64.ts';
import { decryptPrivateKey, publicKeyOf, WRONG_PASSWORD } from '../lib/vault/vaultCrypto.ts';
import type { OpenKeys } from './createKeyring.ts';
import type { StoredKeys } from './ownPublicKey.ts';
import { INVALID_PASSWORD, VaultError } from './VaultError.ts';

/** A nonce, the key and its tag. */
const SEALED_KEY_BYTES = 72;

/** Opens the person's keys, once it is sure that they are theirs. */
export async function openStoredKeys(stored: Partial<StoredKeys>, password: string): Promise<OpenKeys> {
  const { publicKey = '', encryptedPrivateKey = '', salt = '', devicePrivateKey } = stored;
  if (lengthOf(encryptedPrivateKey) !== SEALED_KEY_BYTES || !lengthOf(salt)) {
    throw new VaultError(
      'The key of your vault arrived damaged, so no password can open it. Please ask support for help.',
    );
  }
  const open = (sealed: string) => decryptPrivateKey(sealed, password, salt);
  const [privateKey, deviceKey] = await Promise.all([
    open(encryptedPrivateKey).catch((error: Error) => {
      throw error.message === WRONG_PASSWORD ? new VaultError(INVALID_PASSWORD) : error;
    }),
    devicePrivateKey ? open(devicePrivateKey).catch(() => undefined) : undefined,
  ]);
  if (publicKeyOf(privateKey) !== publicKey) {
    throw new VaultError(
      'The public key that the server has for you is not yours. Your vault stays locked, since others could open what is saved next. Please ask support for help.',
    );
  }
  return { publicKey, privateKey, devicePrivateKey: deviceKey };
}

function lengthOf(base64: string): number {
  try {
    return fromBase64(base64).length;
  } catch {
    return 0;
  }
}
