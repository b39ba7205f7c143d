/*
 * Provides a `Vault` before the real one exists. `NO_VAULT` refuses or does nothing, and
 * `vaultOnDemand` hands out a waiting version of it until the session's code has loaded. From then
 * on the session publishes each new state through `publish`, which replaces `vault` and tells the
 * page. Closing ends the session and returns to the waiting version, so the same object can be
 * opened again.
 */
import { loadOnDemand } from '../lib/loadOnDemand.ts';
import { whenIdle } from '../lib/whenIdle.ts';
import { CHECKING, type Vault, type VaultResult } from './useVault.ts';

const refuse = (): never => {
  throw new Error('Vault is locked');
};
const fail = async (): Promise<VaultResult> => ({ success: false, error: 'Vault is locked' });

/** For visitors and guests, who have none: nothing is asked or loaded for them. */
export const NO_VAULT: Vault = {
  ...CHECKING,
  loading: false,
  statusUnknown: true,
  initializeVault: fail,
  unlockVault: fail,
  lockVault: () => {},
  checkVaultStatus: async () => {},
  // Being async, this rejects instead of throwing at the call, as callers of a promise expect.
  getProjectVaultKey: async () => refuse(),
  encryptVaultItem: refuse,
  decryptVaultItem: refuse,
  generateVaultKey: refuse,
  wrapVaultKeyFor: refuse,
  getFirstClassVaultKey: refuse,
  cacheFirstClassVaultKey: () => {},
  forgetProjectKey: () => false,
  encryptItemBlob: refuse,
  decryptItemBlob: refuse,
  getPersonalKey: async () => refuse(),
  generatePassword: refuse,
  calculatePasswordStrength: refuse,
  keepDraft: () => () => {},
  openDraft: () => undefined,
  isDeviceTrusted: false,
  trustDevice: fail,
};

/** The vault during one sign-in. Its code loads when the page is drawn, or earlier when it is asked for something. */
export function vaultOnDemand(onIdleLock: () => void) {
  const waiting: Vault = {
    ...NO_VAULT,
    ...CHECKING,
    // Asking for either of these two loads the code first and then passes the call on to the
    // session.
    lockVault: () => void load().then((session) => session?.members.lockVault()),
    checkVaultStatus: () => load().then((session) => session?.members.checkVaultStatus()),
  };
  let vault = waiting;
  let publish: ((vault: Vault) => void) | undefined;
  let loading: ReturnType<typeof begin> | undefined;

  async function begin() {
    publish?.(waiting);
    try {
      const { createVaultSession } = await loadOnDemand(() => import('./createVaultSession.ts'));
      // When the page has closed during the load, `publish` is gone and no session is created.
      return publish && createVaultSession((changed) => publish?.(changed), onIdleLock);
    } catch (error) {
      console.warn('[Vault] It could not be started:', error);
      loading = undefined; // the next call tries again
      publish?.({ ...waiting, loading: false, statusUnknown: true });
      return undefined;
    }
  }
  // Calls during a load share its promise, so they do not start a second session.
  const load = () => (loading ??= begin());

  return {
    now: () => vault,
    open(changed: () => void): () => void {
      let isWanted = true;
      publish = (next) => {
        vault = next;
        changed();
      };
      // Closed before the browser was idle, nothing is loaded.
      void whenIdle().then(() => (isWanted ? vault.checkVaultStatus() : undefined));
      return () => {
        isWanted = false;
        publish = undefined;
        // A load still under way is ended as soon as it yields a session.
        void loading?.then((session) => session?.end());
        loading = undefined;
        vault = waiting;
      };
    },
  };
}
