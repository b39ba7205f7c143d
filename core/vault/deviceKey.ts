/*
 * Encrypts JSON values with AES-GCM and opens them again, under one key that lives as a
 * `CryptoKey` object in IndexedDB. Both directions get that key from `deviceKey`, which makes it
 * at first use. The sealed text is base64 of the nonce followed by ciphertext and tag. Once the
 * database is cleared, a new key is made and older texts no longer open.
 */
import { fromBase64, toBase64 } from '../lib/vault/base64.ts';

const NONCE_BYTES = 12;

/** Seals a value so that only this browser profile opens it. */
export async function sealForDevice(value: object): Promise<string> {
  // The key stays the same from call to call, so each call needs a fresh nonce: AES-GCM loses its
  // protection when one repeats.
  const iv = crypto.getRandomValues(new Uint8Array(NONCE_BYTES));
  const text = new TextEncoder().encode(JSON.stringify(value));
  const sealed = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await deviceKey(), text);
  return toBase64(new Uint8Array([...iv, ...new Uint8Array(sealed)]));
}

export async function openOnDevice(sealed: string): Promise<unknown> {
  const bytes = fromBase64(sealed);
  const method = { name: 'AES-GCM', iv: bytes.subarray(0, NONCE_BYTES) };
  const opened = await crypto.subtle.decrypt(method, await deviceKey(), bytes.subarray(NONCE_BYTES));
  return JSON.parse(new TextDecoder().decode(opened));
}

/** The browser keeps it and works with it, but gives its bytes to nobody. */
async function deviceKey(): Promise<CryptoKey> {
  const database = await openDatabase();
  try {
    const stored = await inStore(database, (store) => store.get('device'));
    if (stored) return stored;
    // `false` makes the key non-extractable: IndexedDB can store the object, while `exportKey`
    // refuses it.
    const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
    // Another tab may have made one meanwhile: the first stays.
    await inStore(database, (store) => store.add(made, 'device')).catch(() => undefined);
    // Read back instead of returning `made`: when `add` failed because the name was taken, what
    // `made` seals could not be opened later.
    return await inStore(database, (store) => store.get('device'));
  } finally {
    database.close();
  }
}

function inStore<Result>(database: IDBDatabase, ask: (store: IDBObjectStore) => IDBRequest<Result>): Promise<Result> {
  return settled(ask(database.transaction('keys', 'readwrite').objectStore('keys')));
}

function openDatabase(): Promise<IDBDatabase> {
  const request = indexedDB.open('vault', 1);
  request.onupgradeneeded = () => request.result.createObjectStore('keys');
  return settled(request);
}

function settled<Result>(request: IDBRequest<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error ?? new Error('No storage'));
  });
}
