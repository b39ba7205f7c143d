/*
 * Runs one person's vault: asks the server for its status, makes or opens the keys with a
 * password, and locks them away again. State is replaced in one function, which publishes it
 * together with the members. Making and unlocking a vault note the count of locks at their start
 * and give up when it has grown, so a lock wins over what was under way. A lock seals typed drafts
 * before the keys go, while signing out drops both. Whoever creates a session has to call `end`,
 * or its channel and window listener stay.
 */
import { NO_ANSWER } from '../api/noAnswer.ts';
import { generateDeviceFingerprint } from '../lib/vault/deviceFingerprint.ts';
import { createVault, getSealedUserKeys, getVaultStatus, trustVaultDevice } from '../services/vault.ts';
import { registerPersonalState } from '../session/personalState.ts';
import { readSession } from '../session/session.ts';
import { createDrafts, type Draft } from './createDrafts.ts';
import { createKeyring, type OpenKeys } from './createKeyring.ts';
import { makeVault } from './makeVault.ts';
import { areWhole, openStoredKeys } from './openStoredKeys.ts';
import { rememberedSession } from './rememberedSession.ts';
import { storedKeys, type StoredKeys } from './storedKeys.ts';
import { CHECKING, type Vault, type VaultResult, type VaultState } from './useVault.ts';
import { vaultCipher } from './vaultCipher.ts';
import { INVALID_PASSWORD, VaultError } from './VaultError.ts';
import { watchIdle } from './watchIdle.ts';

/** Browsers lend their cipher to no other page. */
const NOT_SECURE =
  'Your browser opens a vault only on a page that came over https. Ask whoever runs this server for one.';

/**
 * The vault of a person in this page, from sign-in to sign-out. `publish` gets it whenever it has changed. Returns it with
 * the function that ends it.
 */
export function createVaultSession(publish: (vault: Vault) => void, onIdleLock: () => void) {
  const keyring = createKeyring();
  const drafts = createDrafts();
  const otherTabs = new BroadcastChannel('vault locks');
  let state: VaultState = CHECKING;
  /** How often the vault was locked: what began before a lock must not open it. */
  let locks = 0;
  let stopWatching = () => {};

  function change(fields: Partial<VaultState>): void {
    state = { ...state, ...fields };
    // `members` is assigned further down, so nothing may call this before the function has got
    // that far.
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
    // The keys come before the change, so whoever hears that the vault is unlocked can use them at
    // once.
    keyring.open(keys);
    stopWatching();
    stopWatching = watchIdle(lockIdle);
    change({ isInitialized: true, isUnlocked: true });
  }

  /** In this tab. What was typed is back when the person is. */
  function lock(): void {
    // Sealing needs the public key, which `close` drops, so it has to come first.
    const keys = keyring.keys();
    if (keys) drafts.seal(keys);
    close();
  }

  /** The person has gone. */
  function forget(): void {
    close();
    drafts.dropAll();
  }

  function close(): void {
    // Counted even when the vault isn't open, as an unlock may be waiting for its answer just now.
    locks++;
    keyring.drop();
    stopWatching();
    if (state.isUnlocked) change({ isUnlocked: false });
  }

  function lockIdle(): void {
    if (state.currentDevice?.is_trusted || rememberedSession.isValid()) return;
    lock();
    onIdleLock();
  }

  function expectNoLockSince(begun: number): void {
    if (locks !== begun) throw new VaultError('The vault was locked meanwhile.');
  }

  // The last argument lets the writing find out whether these keys are still the open ones.
  const remember = (keys: OpenKeys) =>
    rememberedSession.write(keys, state.currentDevice, () => keyring.keys() === keys);

  async function check(): Promise<void> {
    // Both are taken before the first wait, to tell afterwards whether somebody locked or unlocked
    // in between.
    const [begun, keysBefore] = [locks, keyring.keys()];
    const answer = await getVaultStatus();
    console.debug('Vault status response:', answer.success ? answer.initialized : 'failed');
    if (!answer.success) {
      if (answer.signedOut) return;
      if (answer.status === 401) console.debug('User not authenticated for vault status check');
      else console.warn('Vault status check failed:', answer.status ?? 'no answer');
      change({ loading: false, statusUnknown: true, isInitialized: false });
      return;
    }
    const { initialized: isInitialized } = answer;
    const devices = answer.devices ?? [];
    const fingerprint = generateDeviceFingerprint();
    const currentDevice = devices.find((device) => device.device_fingerprint === fingerprint);
    if (!isInitialized) storedKeys.remove(); // those of a vault that is gone
    // A remembered session counts only beside stored keys that a password has opened.
    const remembered = storedKeys.read()?.isProven ? await rememberedSession.read() : undefined;

    console.debug('Session restore check:', {
      hasStoredSession: remembered !== undefined,
      isDeviceTrusted: currentDevice?.is_trusted ?? false,
      isVaultInitialized: isInitialized,
    });
    change({ loading: false, statusUnknown: false, isInitialized, devices, currentDevice });
    if (locks !== begun || keyring.keys() !== keysBefore) return; // locked or unlocked meanwhile
    if (remembered && !keysBefore) open(remembered);
    // An open vault outlasts a check only if its remembered session can still be read.
    if (!remembered && keysBefore) lock();
    if (isInitialized && !storedKeys.read()) await fetchKeys().catch(() => undefined); // unlocking tries again
  }

  let fetching: Promise<StoredKeys> | undefined;
  // The check and an unlock may want the keys at the same time and then share one request. It is
  // cleared when it ends, so a failed one can be repeated.
  const fetchKeys = () => (fetching ??= askForKeys().finally(() => (fetching = undefined)));

  async function askForKeys(): Promise<StoredKeys> {
    console.debug('Vault initialized but no local keys - fetching from server');
    const session = readSession();
    const answer = await getSealedUserKeys(session?.email || session?.companyUser?.email || '');
    if (!answer.success) {
      console.warn('Failed to fetch vault keys:', answer.status ?? 'no answer');
      throw new VaultError(answer.error ?? NO_ANSWER);
    }
    const { public_key: publicKey, encrypted_private_key: encryptedPrivateKey, salt } = answer;
    storedKeys.write({ publicKey, encryptedPrivateKey, salt });
    return { publicKey, encryptedPrivateKey, salt };
  }

  // Turns whatever is thrown into a result. `run` gets the count of locks as it was at the start,
  // to compare after each wait.
  async function attempt(step: string, run: (begun: number) => Promise<void>): Promise<VaultResult> {
    try {
      if (!crypto.subtle) throw new VaultError(NOT_SECURE);
      await run(locks);
      return { success: true };
    } catch (error) {
      if (error instanceof VaultError) {
        console.warn(`Failed to ${step}:`, error.message);
        return { success: false, error: error.message };
      }
      // The error itself is left out of the log, since its text may quote a secret.
      console.error(`Failed to ${step}`); // support hears of it
      return { success: false, error: 'Something went wrong. Reload the page and try again.' };
    }
  }

  // The keyring's functions are handed on without their object, which works because they don't use
  // `this`.
  const members = {
    ...vaultCipher,
    getProjectVaultKey: keyring.getProjectVaultKey,
    getFirstClassVaultKey: keyring.getFirstClassVaultKey,
    cacheFirstClassVaultKey: keyring.cacheFirstClassVaultKey,
    forgetProjectKey: keyring.forgetProjectKey,
    getPersonalKey: keyring.getPersonalKey,

    // With the vault open this drops the sealed copy, so a form has to call `openDraft` first.
    keepDraft(place: string, read: () => Draft | undefined): () => void {
      if (keyring.keys()) drafts.drop(place); // its form has it
      return drafts.keep(place, read);
    },
    openDraft(place: string): unknown {
      const keys = keyring.keys();
      return keys && drafts.open(place, keys);
    },

    async checkVaultStatus(): Promise<void> {
      console.debug('VaultContext - checking status');
      await check().catch(() => {
        console.error('Failed to check vault status');
        change({ loading: false, statusUnknown: true });
      });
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
          await check(); // the answer alone may have been lost: then these keys are there
          // The first check removed any stored keys, so those found now came from the server. If
          // they equal the ones just made, the vault was created after all.
          const isDone = storedKeys.read()?.encryptedPrivateKey === stored.encryptedPrivateKey;
          if (!isDone) throw new VaultError(answer.error ?? NO_ANSWER);
        }
        expectNoLockSince(begun);
        // Without an answer the device id comes from the check that followed.
        storedKeys.write({ ...stored, deviceId: answer.success ? answer.device_id : state.currentDevice?.id });
        open(keys);
      }),

    unlockVault: (password: string, isRemembered = false) =>
      attempt('unlock vault', async (begun) => {
        const kept = storedKeys.read();
        const stored = kept && areWhole(kept) ? kept : await fetchKeys();
        const keys = await openStoredKeys(stored, password).catch((error: Error) => {
          // Comes first, so that a lock during the wait leaves the stored keys alone.
          expectNoLockSince(begun);
          if (error.message !== INVALID_PASSWORD) storedKeys.remove(); // the next try asks the server anew
          throw error;
        });
        expectNoLockSince(begun);
        // This mark lets a later check restore the remembered session.
        storedKeys.write({ ...stored, isProven: true });
        open(keys);
        const { is_trusted: isDeviceTrusted = false } = state.currentDevice ?? {};
        console.debug('Unlock vault - session storage check:', { isDeviceTrusted, rememberMe: isRemembered });
        if (isRemembered || isDeviceTrusted) await remember(keys);
      }),

    lockVault(): void {
      // Removed before the lock, or the next check could open the vault again without a password.
      rememberedSession.remove();
      lock();
      // A channel doesn't deliver to its own sender. The other tabs call `lock`, which posts
      // nothing, so the message isn't passed round.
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
        // Has to precede `remember`, which hands on the device from the state.
        change({ currentDevice: trusted, devices });
        // Read after the answer, as the vault may have been locked during the wait.
        const keys = keyring.keys();
        if (keys) await remember(keys);
      }),
  };

  otherTabs.onmessage = ({ data }) => {
    if (data === readSession()?.user_id) lock();
  };
  const stopForgetting = registerPersonalState(forget);
  // Sealed drafts are in memory alone and would be lost with the page, so the browser is made to
  // ask first.
  const holdWindow = (event: Event) => void (drafts.areThere() && event.preventDefault());
  window.addEventListener('beforeunload', holdWindow);

  return {
    members,
    end(): void {
      // Comes first, so that the lock in `forget` is no longer published.
      publish = () => {};
      forget();
      window.removeEventListener('beforeunload', holdWindow);
      otherTabs.close();
      stopForgetting();
    },
  };
}
