// The server stores sealed data alone. Keys, nonces, salts and sealed data are base64 text.
import { needed, neededFlag, neededNumber, Reader, record } from './record.ts';

/** What somebody's master password opens: the private key, sealed under it. */
export interface VaultUserKeys {
  readonly public_key: string;
  readonly encrypted_private_key: string;
  readonly salt: string;
}

export interface VaultDevice {
  readonly id: number;
  readonly device_fingerprint: string;
  readonly device_name: string;
  readonly is_trusted: boolean;
}

export const vaultDevice = record<VaultDevice>({
  id: neededNumber,
  device_fingerprint: '',
  device_name: '',
  is_trusted: false,
});

/** The vault of one project as one person finds it; it has the project's id. */
export interface ProjectVault {
  readonly id: string;
  readonly project_id: string;
  readonly project_name: string;
  /** The vault's key sealed for this person; null without access. */
  readonly encrypted_vault_key: string | null;
  readonly has_access: boolean;
  /** The project has no vault yet: nobody has a key. Missing on one that is there. */
  readonly vault_uninitialized?: boolean;
  readonly is_owned_by_my_company: boolean;
}

export const projectVault = record<ProjectVault>({
  id: needed,
  project_id: needed,
  project_name: '',
  has_access: false,
  is_owned_by_my_company: false,
});

/** Who works on a project, as its vault knows them. */
export interface VaultMember {
  readonly user_id: number;
  /** None before they have a master password. */
  readonly public_key: string | null;
  readonly has_access: boolean;
}

export const vaultMember = record<VaultMember>({ user_id: neededNumber, has_access: neededFlag });

/** A login of a project's vault, or one that only its owner can open. */
export interface VaultItem {
  readonly id: number;
  /** Missing on personal items. */
  readonly owner_company_user_id?: number;
  /** The sealed `VaultLogin`. */
  readonly encrypted_blob: string;
  readonly blob_iv: string;
}

export const vaultItem = record<VaultItem>({ id: neededNumber, encrypted_blob: '', blob_iv: '' });

export interface VaultLogin {
  readonly name: string;
  readonly username: string;
  readonly password: string;
  readonly url: string;
  readonly notes: string;
}

/** Somebody who has no key to a vault asks its members for one. */
export interface VaultAccessRequest {
  readonly id: number;
  readonly vault_id: string;
  readonly requester_user_id: number;
  readonly requester_name: string;
  readonly requester_email: string;
  readonly project_name: string;
}

export const vaultAccessRequest = record<VaultAccessRequest>({
  id: neededNumber,
  vault_id: needed,
  requester_user_id: neededNumber,
  requester_name: '',
  requester_email: '',
  project_name: '',
});

/** A login of any project, for a list over all of them. A sealed field has its nonce beside it. */
export interface BrowserVaultItem {
  readonly id: number;
  readonly resource_id: number | null;
  readonly vault_id: string;
  /** The vault's key, sealed for the person who asks. */
  readonly encrypted_vault_key: string | null;
  readonly project_name: string | null;
  readonly resource_name: string | null;
  readonly is_personal: boolean;
  readonly label?: string | null;
  readonly encrypted_label?: string | null;
  readonly label_iv?: string | null;
  readonly encrypted_username?: string | null;
  readonly username_iv?: string | null;
  readonly encrypted_password?: string | null;
  readonly password_iv?: string | null;
  readonly url?: string | null;
  readonly encrypted_url?: string | null;
  readonly url_iv?: string | null;
}

export const browserVaultItem = record<BrowserVaultItem>({ id: neededNumber, vault_id: needed, is_personal: false });

/** An entry of a file, link or note as the server keeps it. It goes back as it came, with fields that nobody here knows. */
export type StoredEntry = Readonly<Record<string, unknown>>;

/** Leaves out no row and changes none, since the list goes back whole. */
export const storedEntries = new Reader<readonly StoredEntry[]>((sent) =>
  typeof sent === 'object' && sent !== null ? Object.values(sent) : undefined,
);
