import { inspect } from 'node:util';
import nacl from 'tweetnacl';
import { describe, expect, test } from 'vitest';
import { fromBase64, toBase64 } from './base64.ts';
import {
  decrypt,
  decryptPrivateKey,
  decryptWithPrivateKey,
  deriveKey,
  encrypt,
  encryptPrivateKey,
  encryptWithPublicKey,
  publicKeyOf,
  unwrapVaultKey,
  wrapVaultKeyForPublicKey,
} from './vaultCrypto.ts';
import vectors from './vectors.json';

const person = (seed: number) => {
  const { publicKey, secretKey } = nacl.box.keyPair.fromSecretKey(new Uint8Array(32).fill(seed));
  return { publicKey: toBase64(publicKey), privateKey: toBase64(secretKey) };
};
const [ann, ben] = [person(1), person(2)];
const key = toBase64(new Uint8Array(32).fill(7));
const salt = toBase64(new TextEncoder().encode('salt'));

describe('the formats of the vault', () => {
  test('what libsodium has sealed opens, and the same bytes are sealed here', async () => {
    const { password, salt, privateKey, publicKey, sealedPrivateKey, vaultKey, wrappedKey, personalKey } = vectors;
    expect(await decryptPrivateKey(sealedPrivateKey, password, salt)).toBe(privateKey);
    expect(publicKeyOf(privateKey)).toBe(publicKey);
    expect(unwrapVaultKey(wrappedKey, privateKey)).toBe(vaultKey);
    expect(await deriveKey(privateKey, publicKey)).toBe(personalKey);
    for (const { value, encrypted, iv } of [vectors.field, vectors.item]) {
      expect(decrypt(encrypted, vaultKey, iv)).toEqual(value);
      expect(encrypt(value, vaultKey, () => fromBase64(iv))).toEqual({ encrypted, iv });
    }
  });

  test('a key is derived with PBKDF2 and HMAC-SHA-256', async () => {
    // Published test vectors: "password", "salt", 32 bytes after 1 and 4096 rounds.
    const hex = async (rounds: number) =>
      Array.from(fromBase64(await deriveKey('password', salt, rounds)), (byte) =>
        byte.toString(16).padStart(2, '0'),
      ).join('');
    expect(await hex(1)).toBe('120fb6cffcf8b32c43e7225256c4f837a86548c92ccc35480805987cb70be17b');
    expect(await hex(4096)).toBe('c5e478d59288c841aa530db6845c4c8d962893a001ce4e11a4963873aa98134a');
  });

  test('a text is sealed with its JSON quotes, under a new nonce each time', () => {
    const sealed = encrypt('abc', key);
    const bytes = nacl.secretbox.open(fromBase64(sealed.encrypted), fromBase64(sealed.iv), fromBase64(key));
    expect(new TextDecoder().decode(bytes!)).toBe('"abc"');
    expect(decrypt(sealed.encrypted, key, sealed.iv)).toBe('abc');
    expect(encrypt('abc', key).iv).not.toBe(sealed.iv);
    expect(() => decrypt(sealed.encrypted, ann.privateKey, sealed.iv)).toThrow('Decryption failed');
  });

  test('an opened text that is no JSON stays secret', () => {
    const [text, nonce] = [new TextEncoder().encode('hunter2 is no JSON'), new Uint8Array(24)];
    const sealed = toBase64(nacl.secretbox(text, nonce, fromBase64(key)));
    const open = () => decrypt(sealed, key, toBase64(nonce));
    expect(open).toThrow(expect.toSatisfy((error: Error) => !inspect(error).includes('hunter2')));
    expect(open).toThrow('Decryption failed');
  });

  test('a private key opens with its master password alone', async () => {
    const sealed = await encryptPrivateKey(ann.privateKey, 'grün und gut', salt);
    expect(fromBase64(sealed)).toHaveLength(72);
    expect(await decryptPrivateKey(sealed, 'grün und gut', salt)).toBe(ann.privateKey);
    await expect(decryptPrivateKey(sealed, 'falsch', salt)).rejects.toThrow('Invalid password or corrupted data');
  });

  test('a vault key wrapped for one member opens for that member alone', () => {
    const wrapped = wrapVaultKeyForPublicKey(key, ann.publicKey);
    expect(Object.keys(JSON.parse(wrapped))).toEqual(['encrypted', 'nonce', 'sender_public_key']);
    expect(unwrapVaultKey(wrapped, ann.privateKey)).toBe(key);
    expect(() => unwrapVaultKey(wrapped, ben.privateKey)).toThrow('Decryption failed');
  });

  test('a box can come from a known sender and hold a text that is no JSON', () => {
    const fromBen = encryptWithPublicKey({ for: 'Ann' }, ann.publicKey, ben.privateKey);
    expect(fromBen.ephemeralPublicKey).toBeNull();
    expect(decryptWithPrivateKey(fromBen, ann.privateKey, ben.publicKey)).toEqual({ for: 'Ann' });
    const nonce = new Uint8Array(24);
    const plain = nacl.box(
      new TextEncoder().encode('no JSON'),
      nonce,
      fromBase64(ann.publicKey),
      fromBase64(ben.privateKey),
    );
    const box = { encrypted: toBase64(plain), nonce: toBase64(nonce) };
    expect(decryptWithPrivateKey(box, ann.privateKey, ben.publicKey)).toBe('no JSON');
    expect(() => decryptWithPrivateKey({ encrypted: '', nonce: '' }, ann.privateKey, ben.publicKey)).toThrow(
      'Invalid encrypted data format',
    );
  });

  const boxOfAnObject = encryptWithPublicKey({ key }, ann.publicKey);
  test.each([
    [undefined, 'Vault key is not wrapped (needs re-wrap)'],
    ['null', 'Vault key is not properly wrapped (needs re-wrap)'],
    [JSON.stringify({ encrypted: 'a', nonce: 'b' }), 'Vault key is not properly wrapped (needs re-wrap)'],
    [
      JSON.stringify({ ...boxOfAnObject, sender_public_key: boxOfAnObject.ephemeralPublicKey }),
      'Unwrapped vault key has an unexpected shape',
    ],
  ])('a broken key record is told apart: %s', (record, message) => {
    expect(() => unwrapVaultKey(record, ann.privateKey)).toThrow(message);
  });
});
