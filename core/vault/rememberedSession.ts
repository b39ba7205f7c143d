import { present } from '../lib/clock.ts';
import { generateDeviceFingerprint } from '../lib/vault/deviceFingerprint.ts';
import type { VaultDevice } from '../records/vault.ts';
import type { OpenKeys } from './createKeyring.ts';
import { openOnDevice, sealForDevice } from './deviceKey.ts';
import { ownRecord } from './ownRecord.ts';

const SEVEN_DAYS = 604_800_000;

interface Remembered {
  readonly deviceId: number | string;
  readonly deviceFingerprint: string;
  /** Sealed for this device. */
  readonly keys: string;
  /** Milliseconds since 1970. */
  readonly expires: number;
}

const stored = ownRecord<Remembered>('vault_session');

/** Keeps the vault open on this device for 7 days, across reloads. */
export const rememberedSession = {
  isValid(): boolean {
    const { deviceFingerprint, expires = 0 } = stored.read() ?? {};
    return expires > present() && deviceFingerprint === generateDeviceFingerprint();
  },

  /** Without a key store in this browser nothing is remembered, nor when `isWanted` no longer holds. */
  async write(keys: OpenKeys, device: VaultDevice | undefined, isWanted: () => boolean): Promise<void> {
    try {
      const sealed = await sealForDevice(keys);
      if (!isWanted()) return;
      console.debug('Storing vault session');
      stored.write({
        deviceId: device?.id ?? `temp-${present()}`,
        deviceFingerprint: generateDeviceFingerprint(),
        keys: sealed,
        expires: present() + SEVEN_DAYS,
      });
    } catch {
      console.warn('This browser cannot remember that the vault is open');
    }
  },

  /** The keys of a session that is still valid. Any other is removed. */
  async read(): Promise<OpenKeys | undefined> {
    const session = stored.read();
    if (!session) return undefined;
    try {
      if (rememberedSession.isValid()) {
        const keys = (await openOnDevice(session.keys ?? '')) as OpenKeys;
        console.debug('Restoring session - vault will be unlocked');
        return keys;
      }
      console.debug('Session invalid - removing');
    } catch {
      console.warn('Failed to restore session');
    }
    if (stored.read()?.keys === session.keys) stored.remove();
    return undefined;
  },

  remove: stored.remove,
};
