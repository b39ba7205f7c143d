// The server stores sealed data alone. Keys, nonces, salts and sealed data are base64 text.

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

/** The vault of one project as one person finds it; it has the project's id. */
export interface ProjectVault {
  readonly id: string;
  readonly project_id: string;
  readonly project_name: string;
  /** The vault's key sealed for this person; null without access. */
  readonly encrypted_vault_key: string | null;
  readonly has_access: boolean;
  readonly is_owned_by_my_company: boolean;
}

/** A login of a project's vault, or one that only its owner can open. */
export interface VaultItem {
  readonly id: number;
  /** Missing on personal items. */
  readonly owner_company_user_id?: number;
  /** The sealed `VaultLogin`. */
  readonly encrypted_blob: string;
  readonly blob_iv: string;
}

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

/** A login kept with a file, link or note of a project; its secrets are sealed field by field. */
export interface ResourceLogin {
  readonly id: number;
  readonly label: string;
  readonly encrypted_username: string;
  readonly username_iv: string;
  readonly encrypted_password: string;
  readonly password_iv: string;
  readonly encrypted_totp_secret?: string;
  readonly totp_secret_iv?: string;
  readonly encrypted_notes?: string;
  readonly notes_iv?: string;
  /** The sealed JSON text of a list of `{key, value, sensitive}`. */
  readonly encrypted_custom_fields?: string;
  readonly custom_fields_iv?: string;
  readonly created_by: number | null;
  readonly history: readonly { readonly modified_at: string; readonly label: string }[];
  readonly deleted?: boolean;
}

export type ResourceNote = { readonly id: number; readonly label: string } & (
  | { readonly encrypted: true; readonly encrypted_content: string; readonly content_iv: string }
  | { readonly encrypted: false; readonly plain_content: string }
);
