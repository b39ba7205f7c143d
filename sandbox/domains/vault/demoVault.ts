/*
 * Builds the vault records of the demo, with real encryption but the same bytes on each call. One
 * repeatable source of bytes feeds everything: project keys are drawn first, then wrapped for the
 * users who may open them, then used to seal the logins and notes. All of these steps share one
 * counter, so their order decides which bytes each gets. Users and their key pairs come ready
 * made, and dates come from the days passed in.
 */
import nacl from 'tweetnacl';
import { toBase64 } from '#core/lib/vault/base64.ts';
import { encrypt, type RandomBytes, wrapVaultKeyForPublicKey } from '#core/lib/vault/vaultCrypto.ts';
import type { StoredEntry, VaultLogin } from '#core/records/vault.ts';
import type { Days } from '../../daysFrom.ts';
import { projectId, who } from '../../demoIds.ts';
import { DEMO_VAULT_USERS } from './demoVaultUsers.ts';
import type { VaultKeyRow, VaultPlace, VaultRecords } from './vaultRecords.ts';

/** The key that seals user 1's personal logins; it follows from her private key. */
const PERSONAL_KEY = '2IVYYs7lXJMO4Hcp2nR+c8zo6OVfBlsSzfShl10tTk4=';

/** The same bytes at every start. Only the demo may do so: whoever knows its code knows its keys. */
function fixedRandom(): RandomBytes {
  // Counts the draws of this one source. It goes into the hashed text, so that successive draws
  // differ although nothing here is random.
  let drawn = 0;
  // nacl.hash is SHA-512 and yields 64 bytes, so a draw can't be longer than that; a greater
  // length would silently come back short. Keys of 32 bytes and nonces of 24 fit.
  return (length) => nacl.hash(new TextEncoder().encode(`Northlight Studio ${drawn++}`)).slice(0, length);
}

export function demoVault(days: Days): VaultRecords {
  // Must stay the only source within a call. A second one would start at 0 again and repeat bytes
  // already used for keys and nonces.
  const random = fixedRandom();
  const newKey = () => toBase64(random(nacl.secretbox.keyLength));
  // One key each for projects 1, 2 and 4, taken from draws 0, 1 and 2. Drawing anything before
  // them would change all three keys and with them everything sealed below.
  const [trailFinder, shopCare, studioWebsite] = [newKey(), newKey(), newKey()];
  // Wraps a project key for one user. The public key is enough for this, so no master password is
  // needed here. The user must be among the demo users, or reading public_key from undefined
  // throws.
  const keyFor = (user_id: number, project_id: string, key: string): VaultKeyRow => {
    const { public_key } = DEMO_VAULT_USERS.find((user) => user.user_id === user_id)!;
    return { project_id, user_id, encrypted_vault_key: wrapVaultKeyForPublicKey(key, public_key, random) };
  };
  // Seals a whole login as one blob, so that even its name can't be read without the key. The
  // nonce is stored beside the blob because decryption needs the same one.
  const seal = (login: VaultLogin, key: string) => {
    const { encrypted, iv } = encrypt(login, key, random);
    return { encrypted_blob: encrypted, blob_iv: iv };
  };
  /** Seals each field by itself, as entries of files, links and notes have them. */
  const sealFields = (key: string, fields: Readonly<Record<string, string>>): StoredEntry =>
    Object.fromEntries(
      Object.entries(fields).flatMap(([name, value]) => {
        // Each field draws a nonce of its own, since the same key seals them all. A field called
        // username becomes the pair encrypted_username and username_iv. What a caller writes
        // outside this helper, such as a label or a plain url, stays readable.
        const { encrypted, iv } = encrypt(value, key, random);
        return [
          [`encrypted_${name}`, encrypted],
          [`${name}_iv`, iv],
        ];
      }),
    );
  // A place ties an entry to a resource in a project. It is spread into the rows below, so these
  // three fields end up on the row itself.
  const link = (project: number, resource_id: number): VaultPlace => ({
    resource_id,
    resource_type: 'project_resource',
    project_id: projectId(project),
  });
  // The names go by position, each with its project and resource id: the shop's admin link is
  // resource 8 of project 2. What is stored at a place has to be sealed with the key of that
  // place's project, or the people who hold that key can't read it.
  const [stagingSite, registrar, typefaces, shopAdmin] = [link(1, 1), link(4, 6), link(4, 7), link(2, 8)];
  // Files are told from links by resource_type, so a file with the same number as a link is still
  // another place.
  const checker: VaultPlace = { resource_id: 11, resource_type: 'file', project_id: projectId(1) };
  const launchChecklist: VaultPlace = { resource_id: 5, resource_type: 'file', project_id: projectId(1) };

  // Properties are evaluated from top to bottom, and each sealing draws from the shared source. A
  // new sealed entry in the middle therefore changes the nonces and ciphertexts after it, but not
  // the project keys, which are already drawn. The first rows of vaultItems, personalVaultItems
  // and resourceVaults are read by position in the tests, so new ones belong behind them. Rows in
  // personalEntries are personal by user_id only: they are sealed with the project's key, while
  // personalVaultItems use the personal one. The list of users is copied, so adding a row leaves
  // the constant as it is.
  return {
    vaultUsers: [...DEMO_VAULT_USERS],
    vaultDevices: [
      {
        id: 1,
        user_id: 1,
        device_fingerprint: 'q0Zt5pD1kW8xJm3nVb7yHc2LrE9sUa4G',
        device_name: 'Laptop in the studio',
        is_trusted: true,
      },
    ],
    // Projects 1 and 4 are open to both owners; project 2 to Priya alone, whom Mara asked for access; project 3 has no vault.
    vaultKeys: [
      keyFor(1, projectId(1), trailFinder),
      keyFor(2, projectId(1), trailFinder),
      keyFor(2, projectId(2), shopCare),
      keyFor(1, projectId(4), studioWebsite),
      keyFor(2, projectId(4), studioWebsite),
    ],
    vaultRequests: [
      { id: 1, project_id: projectId(2), user_id: 1, status: 'pending', created_at: days.at(-1, '15:20') },
      { id: 2, project_id: projectId(1), user_id: 9, status: 'pending', created_at: days.at(-1, '16:05') },
    ],
    vaultItems: [
      {
        id: 1,
        project_id: projectId(1),
        owner_company_user_id: who.priya,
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
      {
        id: 3,
        project_id: projectId(1),
        owner_company_user_id: who.mara,
        domain: null,
        ...seal(
          { name: 'Test phone', username: '', password: '250 917', url: '', notes: 'In the drawer by the window.' },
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
        ...stagingSite,
        vault_logins: [
          {
            id: 1,
            label: 'Editor account',
            ...sealFields(trailFinder, {
              username: 'preview',
              password: 'gravel-path-2100',
              totp_secret: 'JBSWY3DPEHPK3PXP',
              notes: 'The clock of the test server is two minutes late.',
              custom_fields: JSON.stringify([
                { key: 'Backup PIN', value: '604 118', sensitive: true },
                { key: 'Workspace', value: 'kestrel-staging', sensitive: false },
              ]),
            }),
            created_by: who.priya,
            history: [{ modified_at: days.at(-40, '10:05'), label: 'Editor' }],
          },
        ],
        vault_notes: [
          { id: 2, label: 'Who to call', encrypted: false, plain_content: 'Hosting on weekends: 207 555 0142' },
        ],
      },
      {
        ...launchChecklist,
        vault_logins: [
          {
            id: 3,
            label: 'Hosting',
            url: 'https://host.kestrel.example/login',
            ...sealFields(trailFinder, { username: 'studio@northlight.example', password: 'Otter.Larch.9.Quay' }),
            created_by: who.mara,
            history: [],
          },
          {
            id: 4,
            label: 'Weather service',
            ...sealFields(trailFinder, {
              username: 'northlight',
              password: 'wx_7Hq2-Sleet-Barometer',
              url: 'https://weather.kestrel.example/account',
            }),
            created_by: who.priya,
            history: [],
          },
          {
            id: 7,
            label: 'Beta page',
            url: 'https://beta.trails.kestrel.example',
            ...sealFields(trailFinder, { password: 'first-snow' }),
            created_by: who.mara,
            history: [],
          },
        ],
        vault_notes: [
          {
            id: 5,
            label: 'How to sign the Android app',
            encrypted: true,
            ...sealFields(trailFinder, {
              content: 'The key store is on the studio drive.\nIts password: Fern-Tarn-58',
            }),
          },
        ],
      },
      {
        ...checker,
        vault_logins: [
          {
            id: 8,
            label: 'Checker account',
            ...sealFields(trailFinder, {
              username: 'access@northlight.example',
              password: 'Ramp-Tactile-61-Ochre',
              totp_secret: 'KRSXG5CTMVRXEZLU',
              custom_fields: JSON.stringify([{ key: 'Licence', value: 'KES-2207', sensitive: true }]),
            }),
            created_by: who.mara,
            history: [],
          },
        ],
        vault_notes: [
          { id: 9, label: 'Test person', encrypted: true, ...sealFields(trailFinder, { content: 'Ask for Noor.' }) },
        ],
      },
      {
        ...registrar,
        vault_logins: [
          {
            id: 6,
            label: 'Domain and mail',
            ...sealFields(studioWebsite, { username: 'mail@northlight.example', password: 'Harbour+Moss+1904' }),
            created_by: who.mara,
            history: [],
          },
        ],
        vault_notes: [],
      },
      {
        ...shopAdmin,
        vault_logins: [
          {
            id: 7,
            label: 'Shop owner',
            ...sealFields(shopCare, { username: 'owner@birch.example', password: 'Copper-Kiln-72' }),
            created_by: who.priya,
            history: [],
          },
        ],
        vault_notes: [],
      },
    ],
    personalEntries: [
      {
        id: 1,
        user_id: 1,
        ...stagingSite,
        entry: {
          item_type: 'login',
          label: 'My own account',
          ...sealFields(trailFinder, { username: 'mara.l', password: 'Pebble?Wren?33' }),
        },
      },
      {
        id: 2,
        user_id: 1,
        ...typefaces,
        entry: {
          item_type: 'login',
          label: 'Font licences',
          ...sealFields(studioWebsite, { username: 'mara@northlight.example', password: 'Ampersand&Kern' }),
        },
      },
    ],
  };
}
