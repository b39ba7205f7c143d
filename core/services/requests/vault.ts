/*
 * Builds the request cases for the vault: its keys and devices, project items, access requests,
 * personal items and the entries attached to a resource. Encrypted values are plain strings here
 * and are passed on as they are. Ids go into the path, and what is left of the arguments forms the
 * body or query.
 */
import * as vault from '../vault.ts';
import { json, query, sends } from './sends.ts';

/**
 * Spread into newVault, so the key fields sit at the top level of its body.
 */
const keys = { public_key: 'cA==', encrypted_private_key: 'cw==', salt: 'c2E=' };
/**
 * kdf_params stays a nested object.
 */
const newVault = {
  ...keys,
  kdf_params: { algorithm: 'sha256', iterations: 100_000, length: 32 },
  device_name: 'Laptop',
  device_fingerprint: 'f1',
  device_public_key: 'ZA==',
  platform: 'web',
} as const;
/**
 * Its project is given in the path, not in the body.
 */
const login = { type: 'login', encrypted_blob: 'Yg==', blob_iv: 'aQ==', domain: 'kestrel.example' } as const;
/**
 * Carries project_id itself, because the path vault/personal names no project.
 */
const personal = { type: 'login', encrypted_blob: 'Yg==', blob_iv: 'aQ==', project_id: 'p1' } as const;
/**
 * The fractional id and the extra key show that saveSharedEntries sends entries untouched, without
 * filtering fields.
 */
const entries = { vault_logins: [{ id: 0.5, unknown: true }], vault_notes: [] };
/**
 * Not encrypted: the text is in plain_content.
 */
const entry = { item_type: 'note', label: 'Who to call', is_encrypted: false, plain_content: 'June' } as const;

/**
 * The slash in 'p/1' becomes %2F, or it would split the path into another segment.
 * trustVaultDevice moves the id to the path and adds is_trusted true; grantVaultAccess adds the
 * read and write permissions. A missing resource_type becomes 'project_resource'. GET and DELETE
 * carry it as a query, but PUT and POST write it into the path, because their one Sent already
 * holds the JSON.
 */
export const requests = sends(vault, {
  getVaultStatus: [[[], 'GET vault/auth/status']],
  getSealedUserKeys: [[['ann@demo.test'], 'POST vault/auth/encrypted-key', json({ email: 'ann@demo.test' })]],
  createVault: [[[newVault], 'POST vault/auth/initialize', json(newVault)]],
  trustVaultDevice: [
    [
      [{ id: 3, device_name: 'Laptop' }],
      'PUT vault/devices/3/trust',
      json({ device_name: 'Laptop', is_trusted: true }),
    ],
  ],
  getProjectVaults: [[[], 'GET vault']],
  getVaultItems: [[['p/1'], 'GET vault/p%2F1/items']],
  createVaultItem: [[['p1', login], 'POST vault/p1/items', json(login)]],
  updateVaultItem: [[['p1', 4, login], 'PUT vault/p1/items/4', json(login)]],
  deleteVaultItem: [[['p1', 4], 'DELETE vault/p1/items/4']],
  promoteVaultItem: [[['p1', 4, login], 'POST vault/p1/items/4/promote', json(login)]],
  getVaultMembers: [[['p1'], 'GET vault/p1/members']],
  initializeVault: [[['p1', '{}'], 'POST vault/p1/initialize', json({ encrypted_vault_key: '{}' })]],
  bootstrapVault: [[['p1', '{}'], 'POST vault/p1/bootstrap', json({ wrapped_key: '{}' })]],
  shareVaultKey: [
    [
      ['p1', [{ user_id: 2, wrapped_key: '{}' }]],
      'POST vault/p1/wrap-keys',
      json({ keys: [{ user_id: 2, wrapped_key: '{}' }] }),
    ],
  ],
  requestVaultAccess: [[['p1'], 'POST vault/p1/request-access']],
  getMyVaultRequest: [[['p1'], 'GET vault/p1/my-access-request']],
  getVaultAccessRequests: [[[], 'GET vault/access-requests/all']],
  grantVaultAccess: [
    [
      ['p1', 2, '{}'],
      'POST vault/p1/grant-access',
      json({ user_id: 2, encrypted_vault_key: '{}', permissions: ['read', 'write'] }),
    ],
  ],
  answerVaultRequest: [[[6, 'denied'], 'PUT vault/access-requests/6', json({ status: 'denied' })]],
  getPersonalVaultItems: [
    [[], 'GET vault/personal'],
    [['p1'], 'GET vault/personal', query({ project_id: 'p1' })],
  ],
  createPersonalVaultItem: [[[personal], 'POST vault/personal', json(personal)]],
  deletePersonalVaultItem: [[[4], 'DELETE vault/personal/4']],
  getBrowserVaultItems: [[[], 'GET vault/browser/items']],
  getSharedEntries: [
    [[{ id: 1 }], 'GET vault/resources/1/vault', query({ resource_type: 'project_resource' })],
    [[{ id: 1, resource_type: 'file' }], 'GET vault/resources/1/vault', query({ resource_type: 'file' })],
  ],
  saveSharedEntries: [
    [[{ id: 1, resource_type: 'file' }, entries], 'PUT vault/resources/1/vault?resource_type=file', json(entries)],
  ],
  getPersonalEntries: [[[{ id: 1 }], 'GET vault/resources/1/personal', query({ resource_type: 'project_resource' })]],
  createPersonalEntry: [
    [[{ id: 1 }, entry], 'POST vault/resources/1/personal?resource_type=project_resource', json(entry)],
  ],
  updatePersonalEntry: [
    [[{ id: 1 }, 5, entry], 'PUT vault/resources/1/personal/5?resource_type=project_resource', json(entry)],
  ],
  deletePersonalEntry: [
    [[{ id: 1 }, 5], 'DELETE vault/resources/1/personal/5', query({ resource_type: 'project_resource' })],
  ],
});
