import { createContext, useContext } from 'react';
import type { PasswordOptions } from '../lib/vault/passwords.ts';
import type { VaultDevice } from '../records/vault.ts';
import type { Draft } from './createDrafts.ts';

export type VaultResult = { readonly success: true } | { readonly success: false; readonly error: string };

/** A login whose fields are sealed one by one. Empty fields have no pair. */
export type SealedVaultItem = Readonly<Record<string, unknown>>;

export interface OpenVaultItem {
  readonly id?: unknown;
  readonly item_type?: unknown;
  readonly created_at?: unknown;
  readonly updated_at?: unknown;
  readonly is_favorite?: unknown;
  readonly name?: string | null;
  readonly username?: string | null;
  readonly password?: string | null;
  readonly url?: string | null;
  readonly notes?: string | null;
  readonly totp_secret?: string | null;
  /** A field did not open; those after it are missing. */
  readonly decryptionError?: true;
}

export interface SealedBlob {
  readonly encrypted_blob: string;
  readonly blob_iv: string;
}

/** What is known of the vault, and what happens to it. */
export interface VaultState {
  /** The person has a master password. */
  readonly isInitialized: boolean;
  /** The server could not say whether they have. */
  readonly statusUnknown: boolean;
  readonly isUnlocked: boolean;
  readonly devices: readonly VaultDevice[];
  readonly currentDevice: VaultDevice | undefined;
  /** Until the first answer is there. */
  readonly loading: boolean;
}

/** The vault of the signed-in person in this page. What opens something throws "Vault is locked" while it is. */
export interface Vault extends VaultState {
  readonly initializeVault: (password: string) => Promise<VaultResult>;
  /** The error is "Invalid password" for a wrong one, else a sentence to show. */
  readonly unlockVault: (password: string, remember?: boolean) => Promise<VaultResult>;
  /** In every tab. */
  readonly lockVault: () => void;
  readonly checkVaultStatus: () => Promise<void>;
  readonly getProjectVaultKey: (vaultId: string, wrappedKey: string | null | undefined) => Promise<string>;
  readonly encryptVaultItem: (item: OpenVaultItem, key: string) => SealedVaultItem;
  readonly decryptVaultItem: (item: SealedVaultItem, key: string) => OpenVaultItem;
  readonly generateVaultKey: () => string;
  readonly wrapVaultKeyFor: (key: string, publicKey: string) => string;
  readonly getFirstClassVaultKey: (projectId: string, wrappedKey: string | null | undefined) => string;
  readonly cacheFirstClassVaultKey: (projectId: string, key: string) => void;
  /** After a refusal: the next one who needs the project's key asks for it anew. Says whether it was open before. */
  readonly forgetProjectKey: (projectId: string) => boolean;
  readonly encryptItemBlob: (value: unknown, key: string) => SealedBlob;
  readonly decryptItemBlob: (encryptedBlob: string, blobIv: string, key: string) => unknown;
  readonly getPersonalKey: () => Promise<string>;
  readonly generatePassword: (length?: number, options?: PasswordOptions) => string;
  readonly calculatePasswordStrength: (password: string) => number;
  /** Has each lock keep what is typed at a place then, which is what `read` gives. Returns the end of it. */
  readonly keepDraft: (place: string, read: () => Draft | undefined) => () => void;
  /** What the last lock has kept of a place, until its form is there again. Signing out drops it. */
  readonly openDraft: (place: string) => unknown;
  readonly isDeviceTrusted: boolean;
  readonly trustDevice: (deviceName?: string) => Promise<VaultResult>;
}

export const CHECKING: VaultState = {
  isInitialized: false,
  statusUnknown: false,
  isUnlocked: false,
  devices: [],
  currentDevice: undefined,
  loading: true,
};

export const VaultContext = createContext<Vault | undefined>(undefined);

export function useVault(): Vault {
  const vault = useContext(VaultContext);
  if (!vault) throw new Error('useVault must be used within VaultProvider');
  return vault;
}
