import type { StoredEntry, VaultDevice, VaultItem, VaultUserKeys } from '#core/records/vault.ts';

export type VaultUserRow = VaultUserKeys & { readonly user_id: number };

export type VaultDeviceRow = VaultDevice & { readonly user_id: number };

/** A project's vault key, sealed for one member. A vault exists once somebody has its key. */
export interface VaultKeyRow {
  readonly project_id: string;
  readonly user_id: number;
  readonly encrypted_vault_key: string;
}

export interface VaultRequestRow {
  readonly id: number;
  readonly project_id: string;
  readonly user_id: number;
  readonly status: 'pending' | 'approved' | 'denied';
  readonly created_at: string;
}

export type VaultItemRow = Required<VaultItem> & { readonly project_id: string; readonly domain: string | null };

export type PersonalVaultItemRow = VaultItem & { readonly user_id: number; readonly project_id: string | null };

/** The file, link or note of a project that entries are kept with. */
export interface VaultPlace {
  readonly resource_id: number;
  readonly resource_type: 'project_resource' | 'file';
  readonly project_id: string;
}

/** The entries that a project's people share there. */
export interface ResourceVaultRow extends VaultPlace {
  readonly vault_logins: readonly StoredEntry[];
  readonly vault_notes: readonly StoredEntry[];
}

/** One that somebody keeps there for himself or herself alone. */
export interface PersonalEntryRow extends VaultPlace {
  readonly id: number;
  readonly user_id: number;
  readonly entry: StoredEntry;
}

export interface VaultRecords {
  vaultUsers: VaultUserRow[];
  vaultDevices: VaultDeviceRow[];
  vaultKeys: VaultKeyRow[];
  vaultRequests: VaultRequestRow[];
  vaultItems: VaultItemRow[];
  personalVaultItems: PersonalVaultItemRow[];
  resourceVaults: ResourceVaultRow[];
  personalEntries: PersonalEntryRow[];
}
