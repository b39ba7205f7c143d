import { ownRecord } from './ownRecord.ts';

/** What opens the vault together with its password. Only the public key is not sealed. */
export interface StoredKeys {
  readonly publicKey: string;
  readonly encryptedPrivateKey: string;
  readonly salt: string;
  /** Missing on a device that had its keys from the server, as is its id. */
  readonly devicePrivateKey?: string;
  readonly deviceId?: number;
  /** The private key was opened here, and this public key follows from it. */
  readonly isProven?: boolean;
}

export const storedKeys = ownRecord<StoredKeys>('vault_keys');
