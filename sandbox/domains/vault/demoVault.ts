import nacl from 'tweetnacl';
import { toBase64 } from '#core/lib/vault/base64.ts';
import { encrypt, type RandomBytes, wrapVaultKeyForPublicKey } from '#core/lib/vault/vaultCrypto.ts';
import type { VaultLogin } from '#core/records/vault.ts';
import type { Days } from '../../daysFrom.ts';
import { projectId } from '../../demoIds.ts';
import type { VaultKeyRow, VaultRecords, VaultUserRow } from './vaultRecords.ts';

/** Made once with the master password "demo-Pass1", since deriving its key takes long. User 4 has no vault yet. */
const USERS: readonly VaultUserRow[] = [
  {
    user_id: 1,
    public_key: '4LO/0bO0f1ykqW6zg18KGv/FzoUoWnvgdy/nTxEvL1Q=',
    encrypted_private_key:
      'ZaSNKTpNY8OyaaRrl/mqWQwgIwxtB1yxp8qhgNEWy9Rr3wI0nxv0epdJhEFh+3QC5OKnmXF80bEptYEAW+zwCYMfmV6NhN7i',
    salt: 'Kk8c0CbkfBbBzDJmY8sViJSjNvrZSrAX3tevhrp1GYg=',
  },
  {
    user_id: 2,
    public_key: 'jectCI+kgBjLACNh4qKneNQyBo1buiqvzMy3y2sxHF4=',
    encrypted_private_key:
      '6ijiHIO5KgeGXrEVshWAru9pJEvXYE7uYLCHXhzAz7G5XxqyTucUN759TNL24PKYn1saELQM1n/O0vL4fVvyq0xVfXOOJhyq',
    salt: 'bOJwZ+hwusovjizzkgl1cW7vnm86S1f2PVc6oBHqrMs=',
  },
  {
    user_id: 3,
    public_key: 'KA6UpHO5a6NGkn+96d/m51Yl1uBKBAdoinpul1ANbXQ=',
    encrypted_private_key:
      'u5AnHH8C9ONR0zp5Okj4uKTmfOLv/u+GeQodgicch+LEKevmZm6Rv45yOZAPOyGcp/wBeXvDiuv+F7YnH5Kg18VHGO252moh',
    salt: 'mCjBKY0kDNyITR9OswFKWoQ6BYAAQbPLiPjWfE+3WA4=',
  },
  {
    user_id: 9,
    public_key: 'Lf7ZEbjUPY9gv+BZoLZk6fHAJ4Kiqw7MJJUZVeaz4SI=',
    encrypted_private_key:
      '13wnDn7uYKYJrABss0JYvILn+SMQHOuqVAf+vjYMWi44icdFTkbD6a4iBHrsXX3umac/DFWrwV77JCg1r1iZZYDaJPcog+YG',
    salt: 'zUG3KMLcsc0I5ZJvkB+JF29MFAT6u++WoZtGi+xyR8Y=',
  },
];
/** The key that seals user 1's personal logins; it follows from her private key. */
const PERSONAL_KEY = '2IVYYs7lXJMO4Hcp2nR+c8zo6OVfBlsSzfShl10tTk4=';

/** The same bytes at every start. Only the demo may do so: whoever knows its code knows its keys. */
function fixedRandom(): RandomBytes {
  let drawn = 0;
  return (length) => nacl.hash(new TextEncoder().encode(`Northlight Studio ${drawn++}`)).slice(0, length);
}

export function demoVault(days: Days): VaultRecords {
  const random = fixedRandom();
  const newKey = () => toBase64(random(nacl.secretbox.keyLength));
  const [trailFinder, shopCare] = [newKey(), newKey()];
  const keyFor = (user_id: number, project_id: string, key: string): VaultKeyRow => {
    const { public_key } = USERS.find((user) => user.user_id === user_id)!;
    return { project_id, user_id, encrypted_vault_key: wrapVaultKeyForPublicKey(key, public_key, random) };
  };
  const seal = (login: VaultLogin, key: string) => {
    const { encrypted, iv } = encrypt(login, key, random);
    return { encrypted_blob: encrypted, blob_iv: iv };
  };
  const field = <Name extends string>(name: Name, value: string) => {
    const { encrypted, iv } = encrypt(value, trailFinder, random);
    return { [`encrypted_${name}`]: encrypted, [`${name}_iv`]: iv } as Record<
      `encrypted_${Name}` | `${Name}_iv`,
      string
    >;
  };

  return {
    vaultUsers: [...USERS],
    vaultDevices: [
      {
        id: 1,
        user_id: 1,
        device_fingerprint: 'q0Zt5pD1kW8xJm3nVb7yHc2LrE9sUa4G',
        device_name: 'Laptop in the studio',
        is_trusted: true,
      },
    ],
    // Project 1 is open to both owners; project 2 to Priya alone, whom Mara asked for access; project 3 has no vault yet.
    vaultKeys: [
      keyFor(1, projectId(1), trailFinder),
      keyFor(2, projectId(1), trailFinder),
      keyFor(2, projectId(2), shopCare),
    ],
    vaultRequests: [
      { id: 1, project_id: projectId(2), user_id: 1, status: 'pending', created_at: days.at(-1, '15:20') },
    ],
    vaultItems: [
      {
        id: 1,
        project_id: projectId(1),
        owner_company_user_id: 1002,
        domain: 'maps.kestrel.example',
        ...seal(
          {
            name: 'Map tiles, admin',
            username: 'studio@northlight.example',
            password: 'Cairn-Heron-47-Slate',
            url: 'https://maps.kestrel.example/admin',
            notes: 'Ask Sam before you change the style of the live map.',
          },
          trailFinder,
        ),
      },
    ],
    personalVaultItems: [
      {
        id: 2,
        user_id: 1,
        project_id: projectId(1),
        ...seal(
          {
            name: 'My account on the hut forum',
            username: 'mara.l',
            password: 'Lantern!Fjell?82',
            url: 'https://forum.kestrel.example',
            notes: '',
          },
          PERSONAL_KEY,
        ),
      },
    ],
    resourceVaults: [
      {
        resource_id: 1,
        resource_type: 'project_resource',
        vault_logins: [
          {
            id: 1,
            label: 'Editor account',
            ...field('username', 'preview'),
            ...field('password', 'gravel-path-2100'),
            ...field('totp_secret', 'JBSWY3DPEHPK3PXP'),
            ...field('notes', 'The clock of the test server is two minutes late.'),
            created_by: 1002,
            history: [{ modified_at: days.at(-40, '10:05'), label: 'Editor' }],
          },
        ],
        vault_notes: [
          { id: 1, label: 'Who to call', encrypted: false, plain_content: 'Hosting on weekends: 207 555 0142' },
        ],
      },
    ],
  };
}
