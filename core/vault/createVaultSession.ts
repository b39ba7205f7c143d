import { NO_ANSWER } from '../api/noAnswer.ts';
import { generateDeviceFingerprint } from '../lib/vault/deviceFingerprint.ts';
import { createVault, getSealedUserKeys, getVaultStatus, trustVaultDevice } from '../services/vault.ts';
import { registerPersonalState } from '../session/personalState.ts';
import { readSession } from '../session/session.ts';
import { createKeyring, type OpenKeys } from './createKeyring.ts';
import { makeVault } from './makeVault.ts';
import { openStoredKeys } from './openStoredKeys.ts';
import { storedKeys, type StoredKeys } from './ownPublicKey.ts';
import { rememberedSession } from './rememberedSession.ts';
import { CHECKING, type Vault, type VaultResult, type VaultState } from './useVault.ts';
import { vaultCipher } from './vaultCipher.ts';
import { INVALID_PASSWORD, VaultError } from './VaultError.ts';
import { watchIdle } from './watchIdle.ts';

/**
 * The vault of a person in this page, from sign-in to sign-out. `publish` gets it whenever it has changed. Returns it with
 * the function that ends it.
 */
export function createVaultSession(publish: (vault: Vault) => void, onIdleLock: () => void) {
  const keyring = createKeyring();
  const otherTabs = new BroadcastChannel('vault locks');
  let state: VaultState = CHECKING;
  let underWay = 0;
  /** How often the vault was locked: what began before a lock must not open it. */
  let locks = 0;
  let stopWatching = () => {};

  function change(fields: Partial<VaultState>): void {
    state = { ...state, ...fields };
    publish({ ...state, isDeviceTrusted: state.currentDevice?.is_trusted ?? false, ...members });
    const { devices, currentDevice, statusUnknown: _, ...flags } = state;
    console.debug('VaultContext state change:', {
      ...flags,
      devicesCount: devices.length,
      hasCurrentDevice: currentDevice !== undefined,
      hasCryptoKeys: keyring.keys() !== undefined,
      vaultKeysCount: keyring.size(),
    });
  }

  function open(keys: OpenKeys): void {
    keyring.open(keys);
    stopWatching();
    stopWatching = watchIdle(lockIdle);
    change({ isInitialized: true, isUnlocked: true });
  }

  /** In this tab. */
  function close(): void {
    locks++;
    keyring.drop();
    stopWatching();
    if (state.isUnlocked) change({ isUnlocked: false });
  }

  function lockIdle(): void {
    if (state.currentDevice?.is_trusted || rememberedSession.isValid()) return;
    close();
    onIdleLock();
  }

  function expectNoLockSince(begun: number): void {
    if (locks !== begun) throw new VaultError('The vault was locked meanwhile.');
  }

  const remember = (keys: OpenKeys) =>
    rememberedSession.write(keys, state.currentDevice, () => keyring.keys() === keys);

  async function check(): Promise<void> {
    const [begun, keysBefore] = [locks, keyring.keys()];
    const answer = await getVaultStatus();
    if (!answer.success) {
      if (answer.signedOut) return;
      console.warn('[Vault] Vault status check failed:', answer.status ?? 'no answer');
      change({ statusUnknown: true, isInitialized: false });
      return;
    }
    const { initialized: isInitialized } = answer;
    const devices = answer.devices ?? [];
    const fingerprint = generateDeviceFingerprint();
    const currentDevice = devices.find((device) => device.device_fingerprint === fingerprint);

    if (!isInitialized) storedKeys.remove(); // those of a vault that is gone
    else if (!storedKeys.read()) await fetchKeys().catch(() => undefined); // unlocking tries again
    const remembered = storedKeys.read() && (await rememberedSession.read());

    change({ statusUnknown: false, isInitialized, devices, currentDevice });
    if (locks !== begun || keyring.keys() !== keysBefore) return; // locked or unlocked meanwhile
    if (keysBefore && !remembered) close();
    if (!keysBefore && remembered) open(remembered);
  }

  async function fetchKeys(): Promise<StoredKeys> {
    const session = readSession();
    const answer = await getSealedUserKeys(session?.email || session?.companyUser?.email || '');
    if (!answer.success) throw new VaultError(answer.error ?? NO_ANSWER);
    const keys = {
      publicKey: answer.public_key,
      encryptedPrivateKey: answer.encrypted_private_key,
      salt: answer.salt,
    };
    storedKeys.write(keys);
    return keys;
  }

  /** Shows that something is under way, and tells its failure. */
  async function attempt(step: string, run: (begun: number) => Promise<void>): Promise<VaultResult> {
    underWay++;
    change({ loading: true });
    try {
      await run(locks);
      return { success: true };
    } catch (error) {
      const text = error instanceof VaultError ? error.message : 'Something went wrong. Reload the page and try again.';
      console.warn(`[Vault] Failed to ${step}:`, text);
      return { success: false, error: text };
    } finally {
      underWay--;
      change({ loading: underWay > 0 });
    }
  }

  const members = {
    ...vaultCipher,
    getProjectVaultKey: keyring.getProjectVaultKey,
    getFirstClassVaultKey: keyring.getFirstClassVaultKey,
    cacheFirstClassVaultKey: keyring.cacheFirstClassVaultKey,
    forgetProjectKey: keyring.forgetProjectKey,
    getPersonalKey: keyring.getPersonalKey,

    async checkVaultStatus(): Promise<void> {
      await check().catch(() => {
        console.warn('[Vault] Failed to check vault status');
        change({ statusUnknown: true });
      });
      if (underWay === 0 && state.loading) change({ loading: false });
    },

    initializeVault: (password: string) =>
      attempt('initialize vault', async (begun) => {
        await check(); // another device may have been quicker, or the answer to an earlier try was lost
        if (state.statusUnknown) throw new VaultError(NO_ANSWER);
        if (state.isInitialized) throw new VaultError('You have a master password already. Unlock your vault with it.');
        const { keys, stored, sent } = await makeVault(password);
        expectNoLockSince(begun);
        const answer = await createVault(sent);
        if (!answer.success) {
          await check(); // the answer alone may have been lost
          const isDone = storedKeys.read()?.encryptedPrivateKey === stored.encryptedPrivateKey;
          if (!isDone) throw new VaultError(answer.error ?? NO_ANSWER);
        }
        expectNoLockSince(begun);
        storedKeys.write({ ...stored, deviceId: answer.success ? answer.device_id : state.currentDevice?.id });
        open(keys);
      }),

    unlockVault: (password: string, isRemembered = false) =>
      attempt('unlock vault', async (begun) => {
        const stored = storedKeys.read() ?? (await fetchKeys());
        const keys = await openStoredKeys(stored, password).catch((error: Error) => {
          expectNoLockSince(begun);
          if (error.message !== INVALID_PASSWORD) storedKeys.remove(); // the next try asks the server anew
          throw error;
        });
        expectNoLockSince(begun);
        storedKeys.write({ ...(stored as StoredKeys), isProven: true });
        open(keys);
        if (isRemembered || state.currentDevice?.is_trusted) await remember(keys);
      }),

    lockVault(): void {
      rememberedSession.remove();
      close();
      otherTabs.postMessage(readSession()?.user_id);
    },

    trustDevice: (device_name?: string) =>
      attempt('trust device', async () => {
        const device = state.currentDevice;
        if (!device) throw new VaultError('No device found');
        const answer = await trustVaultDevice({ id: device.id, device_name: device_name ?? device.device_name });
        if (!answer.success) throw new VaultError(answer.error ?? NO_ANSWER);
        const trusted = { ...device, is_trusted: true };
        const devices = state.devices.map((each) => (each.id === device.id ? trusted : each));
        change({ currentDevice: trusted, devices });
        const keys = keyring.keys();
        if (keys) await remember(keys);
      }),
  };

  otherTabs.onmessage = ({ data }) => {
    if (data === readSession()?.user_id) close();
  };
  const stopForgetting = registerPersonalState(close);

  return {
    members,
    end(): void {
      publish = () => {};
      close();
      otherTabs.close();
      stopForgetting();
    },
  };
}
