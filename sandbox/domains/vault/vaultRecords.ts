import type { ResourceLogin, ResourceNote, VaultDevice, VaultItem, VaultUserKeys } from '#core/records/vault.ts';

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

/** The shared entries of one file, link or note of a project. */
export interface ResourceVaultRow {
  readonly resource_id: number;
  readonly resource_type: 'project_resource' | 'file';
  readonly vault_logins: readonly ResourceLogin[];
  readonly vault_notes: readonly ResourceNote[];
}

export interface VaultRecords {
  vaultUsers: VaultUserRow[];
  vaultDevices: VaultDeviceRow[];
  vaultKeys: VaultKeyRow[];
  vaultRequests: VaultRequestRow[];
  vaultItems: VaultItemRow[];
  personalVaultItems: PersonalVaultItemRow[];
  resourceVaults: ResourceVaultRow[];
}
