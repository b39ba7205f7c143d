// The formats of the vault: what is sealed here is opened by every client, so no byte of it may change.
// Keys, nonces, salts and sealed data are base64 text; a value is sealed as the UTF-8 bytes of its JSON text.
import nacl from 'tweetnacl';
import { fromBase64, toBase64 } from './base64.ts';

export interface SealedValue {
  readonly encrypted: string;
  readonly iv: string;
}

export interface PublicKeyBox {
  readonly encrypted: string;
  readonly nonce: string;
  /** Public half of the one-time key pair; null when the sender's own key was used. */
  readonly ephemeralPublicKey: string | null;
}

/** Gives so many random bytes. */
export type RandomBytes = (length: number) => Uint8Array;

const utf8 = (text: string) => new TextEncoder().encode(text);
const textOf = (bytes: Uint8Array) => new TextDecoder('utf-8', { fatal: true }).decode(bytes);

const newKey = () => toBase64(nacl.randomBytes(nacl.secretbox.keyLength));

/** The key that seals what the members of a project share. */
export const generateVaultKey = newKey;
export const generateKey = newKey;
export const generateSalt = newKey; // as long as a key

export interface KeyPair {
  readonly publicKey: string;
  readonly privateKey: string;
}

export function generateKeyPair(): KeyPair {
  const { publicKey, secretKey } = nacl.box.keyPair();
  return { publicKey: toBase64(publicKey), privateKey: toBase64(secretKey) };
}

/** The public half of a key pair, which follows from the private one. */
export function publicKeyOf(privateKey: string): string {
  return toBase64(nacl.box.keyPair.fromSecretKey(fromBase64(privateKey)).publicKey);
}

export async function deriveKey(password: string, salt: string, iterations = 100_000): Promise<string> {
  const material = await crypto.subtle.importKey('raw', utf8(password), 'PBKDF2', false, ['deriveBits']);
  const method = { name: 'PBKDF2', hash: 'SHA-256', salt: fromBase64(salt), iterations };
  return toBase64(new Uint8Array(await crypto.subtle.deriveBits(method, material, 256)));
}

export function encrypt(value: unknown, key: string, randomBytes: RandomBytes = nacl.randomBytes): SealedValue {
  const nonce = randomBytes(nacl.secretbox.nonceLength);
  const sealed = nacl.secretbox(utf8(JSON.stringify(value)), nonce, fromBase64(key));
  return { encrypted: toBase64(sealed), iv: toBase64(nonce) };
}

export function decrypt(encrypted: string, key: string, iv: string): unknown {
  const opened = nacl.secretbox.open(fromBase64(encrypted), fromBase64(iv), fromBase64(key));
  if (!opened) throw new Error('Decryption failed');
  try {
    return JSON.parse(textOf(opened));
  } catch {
    throw new Error('Decryption failed'); // the platform's own error quotes the secret, and errors are reported
  }
}

/** An empty value has nothing to seal. */
export function encryptField(value: unknown, key: string): SealedValue | null {
  return value === undefined || value === null || value === '' ? null : encrypt(value, key);
}

export function decryptField(
  encrypted: string | null | undefined,
  key: string,
  iv: string | null | undefined,
): unknown {
  return encrypted && iv ? decrypt(encrypted, key, iv) : null;
}

/** The nonce and, right after it, the sealed key: one text of 72 bytes. */
export async function encryptPrivateKey(privateKey: string, password: string, salt: string): Promise<string> {
  const nonce = nacl.randomBytes(nacl.secretbox.nonceLength);
  const sealed = nacl.secretbox(fromBase64(privateKey), nonce, fromBase64(await deriveKey(password, salt)));
  return toBase64(new Uint8Array([...nonce, ...sealed]));
}

export const WRONG_PASSWORD = 'Invalid password or corrupted data';

export async function decryptPrivateKey(sealedKey: string, password: string, salt: string): Promise<string> {
  const bytes = fromBase64(sealedKey);
  const nonce = bytes.subarray(0, nacl.secretbox.nonceLength);
  const key = fromBase64(await deriveKey(password, salt));
  const opened = nacl.secretbox.open(bytes.subarray(nonce.length), nonce, key);
  if (!opened) throw new Error(WRONG_PASSWORD);
  return toBase64(opened);
}

/** Seals a value for the owner of a public key, from a key pair made for this call when no sender's key is given. */
export function encryptWithPublicKey(
  value: unknown,
  recipientPublicKey: string,
  senderPrivateKey: string | null = null,
  randomBytes: RandomBytes = nacl.randomBytes,
): PublicKeyBox {
  const nonce = randomBytes(nacl.box.nonceLength);
  const sender = nacl.box.keyPair.fromSecretKey(
    senderPrivateKey === null ? randomBytes(nacl.box.secretKeyLength) : fromBase64(senderPrivateKey),
  );
  const sealed = nacl.box(utf8(JSON.stringify(value)), nonce, fromBase64(recipientPublicKey), sender.secretKey);
  return {
    encrypted: toBase64(sealed),
    nonce: toBase64(nonce),
    ephemeralPublicKey: senderPrivateKey === null ? toBase64(sender.publicKey) : null,
  };
}

/** The value, or the text itself when it is no JSON. */
export function decryptWithPrivateKey(
  box: Pick<PublicKeyBox, 'encrypted' | 'nonce'>,
  privateKey: string,
  senderPublicKey: string,
): unknown {
  if (!box?.encrypted || !box.nonce) throw new Error('Invalid encrypted data format');
  const opened = nacl.box.open(
    fromBase64(box.encrypted),
    fromBase64(box.nonce),
    fromBase64(senderPublicKey),
    fromBase64(privateKey),
  );
  if (!opened) throw new Error('Decryption failed');
  const text = textOf(opened);
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/** A project's vault key, sealed for one member: the JSON text that the server keeps for that member. */
export function wrapVaultKeyForPublicKey(
  vaultKey: string,
  recipientPublicKey: string,
  randomBytes: RandomBytes = nacl.randomBytes,
): string {
  const { encrypted, nonce, ephemeralPublicKey } = encryptWithPublicKey(
    vaultKey,
    recipientPublicKey,
    null,
    randomBytes,
  );
  return JSON.stringify({ encrypted, nonce, sender_public_key: ephemeralPublicKey });
}

export function unwrapVaultKey(wrapped: string | null | undefined, privateKey: string): string {
  let record: { encrypted?: string; nonce?: string; sender_public_key?: string } | null;
  try {
    record = JSON.parse(wrapped ?? '');
  } catch {
    throw new Error('Vault key is not wrapped (needs re-wrap)');
  }
  if (!record?.encrypted || !record.nonce || !record.sender_public_key)
    throw new Error('Vault key is not properly wrapped (needs re-wrap)');
  const { encrypted, nonce, sender_public_key } = record;
  const key = decryptWithPrivateKey({ encrypted, nonce }, privateKey, sender_public_key);
  if (typeof key !== 'string') throw new Error('Unwrapped vault key has an unexpected shape');
  return key;
}
