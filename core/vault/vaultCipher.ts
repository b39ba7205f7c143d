/*
 * Translates between a login in plain fields and its sealed form, where each field has its own
 * ciphertext and nonce, and does the same for whole values as one blob. The functions keep no
 * state: the caller passes the key each time.
 */
import { hostOf } from '../lib/hostOf.ts';
import { calculatePasswordStrength, generatePassword } from '../lib/vault/passwords.ts';
import {
  decrypt,
  decryptField,
  encrypt,
  encryptField,
  generateVaultKey,
  wrapVaultKeyForPublicKey,
} from '../lib/vault/vaultCrypto.ts';
import type { OpenVaultItem, SealedBlob, SealedVaultItem } from './useVault.ts';

/**
 * The order matters when opening: fields after the first one that fails are not tried.
 */
const FIELDS = ['name', 'username', 'password', 'url', 'notes', 'totp_secret'] as const;

function encryptVaultItem(item: OpenVaultItem, key: string): SealedVaultItem {
  const sealed: Record<string, unknown> = {};
  for (const field of FIELDS) {
    const pair = encryptField(item[field], key);
    // An empty field yields no pair and leaves no trace in the result.
    if (!pair) continue;
    sealed[`encrypted_${field}`] = pair.encrypted;
    sealed[`${field}_iv`] = pair.iv;
  }
  // Strength and domain are worked out now, while the plain text is at hand, and are stored
  // unsealed.
  if (item.password) sealed.password_strength = calculatePasswordStrength(item.password);
  if (item.url) sealed.domain = hostOf(item.url);
  return sealed;
}

function decryptVaultItem(item: SealedVaultItem, key: string): OpenVaultItem {
  const { id, item_type, created_at, updated_at, is_favorite } = item;
  const opened: Record<string, unknown> = { id, item_type, created_at, updated_at, is_favorite };
  try {
    for (const field of FIELDS) {
      const encrypted = item[`encrypted_${field}`] as string | undefined;
      // A missing nonce gives null for this field and does not stop the loop.
      if (encrypted) opened[field] = decryptField(encrypted, key, item[`${field}_iv`] as string | undefined);
    }
  } catch {
    console.debug('Failed to decrypt item fields');
    // What was opened before the failure stays in `opened`, so a list can still show the name.
    opened.decryptionError = true;
  }
  return opened;
}

function encryptItemBlob(value: unknown, key: string): SealedBlob {
  const { encrypted, iv } = encrypt(value, key);
  return { encrypted_blob: encrypted, blob_iv: iv };
}

/** What needs no key of the person. */
export const vaultCipher = {
  encryptVaultItem,
  decryptVaultItem,
  encryptItemBlob,
  // `decrypt` takes the key second and the nonce last, unlike this signature.
  decryptItemBlob: (encryptedBlob: string, blobIv: string, key: string) => decrypt(encryptedBlob, key, blobIv),
  generateVaultKey,
  wrapVaultKeyFor: (key: string, publicKey: string) => wrapVaultKeyForPublicKey(key, publicKey),
  generatePassword,
  calculatePasswordStrength,
};
