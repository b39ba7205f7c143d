import { hostOf } from '#core/lib/hostOf.ts';
import type { BrowserVaultItem, StoredEntry } from '#core/records/vault.ts';
import type { Call, Routes } from '../../call.ts';
import { visibleProjects } from '../projects/projects.ts';
import { keyFor } from './vaultAccess.ts';
import { isAt, vaultPlaces } from './vaultPlaces.ts';
import type { VaultPlace } from './vaultRecords.ts';

export const browserItems: Routes = {
  // The logins kept with files, links and notes, of all vaults that the person who asks can open.
  'GET vault/browser/items': {
    for: 'staff',
    answer(call) {
      // Numbered here: entries of different lists may have the same id, or none.
      const items = loginsOf(call).map((item, index): BrowserVaultItem => ({ id: index + 1, ...item }));
      const { domain } = call.sent;
      return { items: domain ? items.filter(({ url }) => isOn(String(domain), url)) : items };
    },
  },
};

/** What the list needs of a login. */
const FIELDS = [
  'label',
  'encrypted_label',
  'label_iv',
  'encrypted_username',
  'username_iv',
  'encrypted_password',
  'password_iv',
  'encrypted_url',
  'url_iv',
];

function loginsOf(call: Call): Omit<BrowserVaultItem, 'id'>[] {
  const { records, me } = call;
  const { resourceVaults, personalEntries } = records;
  const lists: readonly { place: VaultPlace; logins: readonly StoredEntry[]; is_personal: boolean }[] = [
    ...resourceVaults.map((row) => ({ place: row, logins: row.vault_logins, is_personal: false })),
    ...personalEntries
      .filter(({ user_id, entry }) => user_id === me.user_id && entry.item_type === 'login')
      .map((row) => ({ place: row, logins: [row.entry], is_personal: true })),
  ];
  const places = vaultPlaces(records);
  const vaults = visibleProjects(call).map((project) => ({ project, key: keyFor(me, project, records) }));

  return lists.flatMap(({ place, logins, is_personal }) => {
    const resource = places.find((other) => isAt(place, other));
    const vault = vaults.find(({ project }) => project.id === place.project_id);
    if (!resource || !vault?.key) return [];
    const { project, key } = vault;
    return logins
      .filter((login) => !login.deleted)
      .map((login) => ({
        ...Object.fromEntries(FIELDS.filter((name) => name in login).map((name) => [name, login[name]])),
        url: typeof login.url === 'string' ? login.url : login.encrypted_url ? null : resource.url,
        resource_id: resource.resource_id,
        resource_name: resource.name,
        vault_id: project.id,
        encrypted_vault_key: key.encrypted_vault_key,
        project_name: project.name,
        is_personal,
      }));
  });
}

/** Whether an address lies on a domain or below it. The server cannot read sealed ones. */
function isOn(domain: string, url: string | null | undefined): boolean {
  const host = hostOf(url);
  return host !== null && `.${host}`.endsWith(`.${domain}`);
}
