/*
 * Generates two key pairs, one for the person and one for the device, and returns them in three
 * shapes. Private keys appear unsealed in `keys` alone; `stored` and `sent` carry the person's
 * sealed under the password, and `sent` has only the public half of the device's.
 */
import { generateDeviceFingerprint } from '../lib/vault/deviceFingerprint.ts';
import { encryptPrivateKey, generateKeyPair, generateSalt } from '../lib/vault/vaultCrypto.ts';
import type { NewVault } from '../services/vault.ts';
import type { OpenKeys } from './createKeyring.ts';
import type { StoredKeys } from './storedKeys.ts';

/** Makes somebody's keys: as they are used, as this browser keeps them, and as the server gets them. */
export async function makeVault(
  password: string,
): Promise<{ readonly keys: OpenKeys; readonly stored: StoredKeys; readonly sent: NewVault }> {
  const salt = generateSalt();
  const { publicKey, privateKey } = generateKeyPair();
  const device = generateKeyPair();
  // Both are sealed under the same password and salt, so one stored salt is enough to open either.
  const [encryptedPrivateKey, devicePrivateKey] = await Promise.all([
    encryptPrivateKey(privateKey, password, salt),
    encryptPrivateKey(device.privateKey, password, salt),
  ]);
  // `isProven` can be true at once, because the public key was made together with its private key
  // here.
  return {
    keys: { publicKey, privateKey, devicePrivateKey: device.privateKey },
    stored: { publicKey, encryptedPrivateKey, salt, devicePrivateKey, isProven: true },
    sent: {
      public_key: publicKey,
      encrypted_private_key: encryptedPrivateKey,
      salt,
      kdf_params: { algorithm: 'sha256', iterations: 100_000, length: 32 },
      device_name: navigator.userAgent.slice(0, 50),
      device_fingerprint: generateDeviceFingerprint(),
      device_public_key: device.publicKey,
      platform: 'web',
    },
  };
}
