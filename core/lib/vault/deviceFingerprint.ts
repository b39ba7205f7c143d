import nacl from 'tweetnacl';
import { readStored, writeStored } from '../storage.ts';
import { toBase64 } from './base64.ts';

const STORED_AS = 'tallowmere_device_id';

/** Tells this browser on this machine from others: 32 characters, the same until its storage is cleared. */
export function generateDeviceFingerprint(): string {
  const device = `${deviceId()}-${navigator.platform || 'unknown'}`;
  return toBase64(nacl.hash(new TextEncoder().encode(device))).slice(0, 32);
}

/** Of a browser whose storage is full: it lasts as long as the page. */
let unstored: string | undefined;

function deviceId(): string {
  const known = readStored(STORED_AS) ?? unstored;
  if (known) return known;
  const id = Array.from(nacl.randomBytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('');
  writeStored(STORED_AS, id);
  unstored = id;
  return id;
}
