import nacl from 'tweetnacl';
import { toBase64 } from './base64.ts';

const STORED_AS = 'tallowmere_device_id';

/** Tells this browser on this machine from others: 32 characters, the same until its storage is cleared. */
export function generateDeviceFingerprint(): string {
  const device = `${deviceId()}-${navigator.platform || 'unknown'}`;
  return toBase64(nacl.hash(new TextEncoder().encode(device))).slice(0, 32);
}

function deviceId(): string {
  const stored = localStorage.getItem(STORED_AS);
  if (stored) return stored;
  const id = Array.from(nacl.randomBytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('');
  localStorage.setItem(STORED_AS, id);
  return id;
}
