import { type AuthorizedAnswer, authorizedFetch } from '../api/authorizedFetch.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Project, ProjectResource } from '../records/project.ts';
import { answer, type Fields, list, maybe, needed, neededNumber, Reader, record } from '../records/record.ts';
import {
  type BrowserVaultItem,
  browserVaultItem,
  type ProjectVault,
  projectVault,
  type StoredEntry,
  storedEntries,
  type VaultAccessRequest,
  vaultAccessRequest,
  type VaultDevice,
  vaultDevice,
  type VaultItem,
  vaultItem,
  type VaultMember,
  vaultMember,
  type VaultUserKeys,
} from '../records/vault.ts';

/** What somebody's new vault consists of. All keys but the public ones are sealed. */
export interface NewVault extends VaultUserKeys {
  readonly kdf_params: { readonly algorithm: 'sha256'; readonly iterations: number; readonly length: number };
  readonly device_name: string;
  readonly device_fingerprint: string;
  readonly device_public_key: string;
  readonly platform: 'web';
}

/** A login as it is sent: sealed as a whole. */
export interface SealedLogin {
  readonly type: 'login';
  readonly encrypted_blob: string;
  readonly blob_iv: string;
  readonly domain: string | null;
}

/** A file, link or note of a project. */
export type VaultResource = Pick<ProjectResource, 'id'> & Partial<Pick<ProjectResource, 'resource_type'>>;

/** The answer's fields, which may lie in a `data` of their own. */
function carried<Answer extends object>(
  fields: Fields<Answer>,
  deduce?: (sent: Partial<Answer>) => Partial<Answer>,
): Reader<Answer> {
  const { read } = answer<Answer>(fields, deduce);
  return new Reader((sent, reportMissing, field) => {
    const { data } = sent as { readonly data?: unknown };
    const isCarried = typeof data === 'object' && data !== null && !Array.isArray(data);
    return read(isCarried ? { ...(sent as object), ...data } : sent, reportMissing, field);
  });
}

/** The server does not let the person into this vault: what they have of it must go, and access is asked for anew. */
export function needsVaultAccess(answer: AuthorizedAnswer<object>): boolean {
  const said = answer as { readonly status?: unknown; readonly needs_access?: unknown };
  const carriedIn = answer.data as Pick<typeof said, 'needs_access'> | null | undefined;
  return (!answer.success && Number(said.status) === 403) || Boolean(said.needs_access || carriedIn?.needs_access);
}

const YES = [true, 1, '1'] as readonly unknown[];
const NO = [false, 0, '0'] as readonly unknown[];
/** Whoever is unclear about a vault may have one, which a new one would replace: that counts as no answer. */
const clearFlag = new Reader((sent) => YES.includes(sent) || (NO.includes(sent) ? false : undefined));

export function getVaultStatus() {
  return authorizedFetch({
    url: '/vault/auth/status',
    expecting: carried<{ readonly initialized: boolean; readonly devices?: readonly VaultDevice[] }>({
      initialized: clearFlag,
      devices: maybe(list(vaultDevice)),
    }),
  });
}

export function getSealedUserKeys(email: string) {
  return authorizedFetch({
    url: '/vault/auth/encrypted-key',
    method: 'POST',
    data: { email },
    expecting: carried<VaultUserKeys>({ public_key: needed, encrypted_private_key: needed, salt: needed }),
  });
}

export function createVault(vault: NewVault) {
  return authorizedFetch({
    url: '/vault/auth/initialize',
    method: 'POST',
    data: vault,
    expecting: carried<{ readonly device_id?: number }>({}),
  });
}

export function trustVaultDevice({ id, device_name }: Pick<VaultDevice, 'id' | 'device_name'>) {
  const url = apiPath`/vault/devices/${id}/trust`;
  return authorizedFetch({ url, method: 'PUT', data: { device_name, is_trusted: true } });
}

/** The vaults of all projects that the person is in. */
export function getProjectVaults() {
  return authorizedFetch({
    url: '/vault',
    expecting: answer<{ readonly data: readonly ProjectVault[] }>({ data: list(projectVault) }),
  });
}

/** What a project's vault holds, or why the person cannot open it. */
interface ProjectVaultContent {
  readonly needs_access?: boolean;
  readonly vault_uninitialized?: boolean;
  readonly wrapped_key?: string | null;
  readonly items: readonly VaultItem[];
}

export function getVaultItems(projectId: Project['id']) {
  const expecting = carried<ProjectVaultContent>({ items: list(vaultItem) }, ({ needs_access, wrapped_key }) =>
    needs_access || wrapped_key ? { items: [] } : {},
  );
  return authorizedFetch({ url: apiPath`/vault/${projectId}/items`, expecting });
}

export function createVaultItem(projectId: Project['id'], login: SealedLogin) {
  return authorizedFetch({ url: apiPath`/vault/${projectId}/items`, method: 'POST', data: login });
}

export function updateVaultItem(projectId: Project['id'], id: VaultItem['id'], login: SealedLogin) {
  return authorizedFetch({ url: apiPath`/vault/${projectId}/items/${id}`, method: 'PUT', data: login });
}

export function deleteVaultItem(projectId: Project['id'], id: VaultItem['id']) {
  return authorizedFetch({ url: apiPath`/vault/${projectId}/items/${id}`, method: 'DELETE' });
}

/** Turns a personal login into one of the project, sealed with the project's key. */
export function promoteVaultItem(projectId: Project['id'], id: VaultItem['id'], login: SealedLogin) {
  return authorizedFetch({ url: apiPath`/vault/${projectId}/items/${id}/promote`, method: 'POST', data: login });
}

export function getVaultMembers(projectId: Project['id']) {
  const expecting = carried<{ readonly members: readonly VaultMember[] }>({ members: list(vaultMember) });
  return authorizedFetch({ url: apiPath`/vault/${projectId}/members`, expecting });
}

/** Founds a project's vault; refused when it has one. */
export function bootstrapVault(projectId: Project['id'], wrapped_key: string) {
  return authorizedFetch({ url: apiPath`/vault/${projectId}/bootstrap`, method: 'POST', data: { wrapped_key } });
}

/** Gives a new project's vault its key, sealed for its first member. */
export function initializeVault(vaultId: ProjectVault['id'], encrypted_vault_key: string) {
  return authorizedFetch({ url: apiPath`/vault/${vaultId}/initialize`, method: 'POST', data: { encrypted_vault_key } });
}

export function shareVaultKey(
  projectId: Project['id'],
  keys: readonly { readonly user_id: number; readonly wrapped_key: string }[],
) {
  const expecting = carried<{ readonly granted?: readonly unknown[] }>({});
  return authorizedFetch({ url: apiPath`/vault/${projectId}/wrap-keys`, method: 'POST', data: { keys }, expecting });
}

type AccessAsked = { readonly request_id?: number };

/** Asks the people of a vault for its key. What names a request was sent, even where the server calls it a failure. */
export async function requestVaultAccess(vaultId: ProjectVault['id']): Promise<AuthorizedAnswer<AccessAsked>> {
  const url = apiPath`/vault/${vaultId}/request-access`;
  const answer = await authorizedFetch({ url, method: 'POST', expecting: carried<AccessAsked>({}) });
  if (answer.success) return answer;
  const { request_id } = { ...answer.data, ...answer } as AccessAsked;
  return request_id ? { success: true, data: { request_id }, request_id } : answer;
}

/** How the person's own request for a vault stands. */
export function getMyVaultRequest(vaultId: ProjectVault['id']) {
  const expecting = carried<{ readonly status?: string | null }>({});
  return authorizedFetch({ url: apiPath`/vault/${vaultId}/my-access-request`, expecting });
}

export function getVaultAccessRequests() {
  return authorizedFetch({
    url: '/vault/access-requests/all',
    expecting: answer<{ readonly data: readonly VaultAccessRequest[] }>({ data: list(vaultAccessRequest) }),
  });
}

export function grantVaultAccess(vaultId: ProjectVault['id'], user_id: number, encrypted_vault_key: string) {
  const data = { user_id, encrypted_vault_key, permissions: ['read', 'write'] };
  return authorizedFetch({ url: apiPath`/vault/${vaultId}/grant-access`, method: 'POST', data });
}

export function answerVaultRequest(id: VaultAccessRequest['id'], status: 'approved' | 'denied') {
  return authorizedFetch({ url: apiPath`/vault/access-requests/${id}`, method: 'PUT', data: { status } });
}

export function getPersonalVaultItems(projectId?: Project['id']) {
  return authorizedFetch({
    url: '/vault/personal',
    params: projectId ? { project_id: projectId } : null,
    expecting: carried<{ readonly items: readonly VaultItem[] }>({ items: list(vaultItem) }),
  });
}

export function createPersonalVaultItem(
  login: Omit<SealedLogin, 'domain'> & { readonly project_id: Project['id'] | null },
) {
  return authorizedFetch({ url: '/vault/personal', method: 'POST', data: login });
}

export function deletePersonalVaultItem(id: VaultItem['id']) {
  return authorizedFetch({ url: apiPath`/vault/personal/${id}`, method: 'DELETE' });
}

/** The logins kept with the files, links and notes of all projects. */
export function getBrowserVaultItems() {
  return authorizedFetch({
    url: '/vault/browser/items',
    expecting: carried<{ readonly items?: readonly BrowserVaultItem[] }>({ items: maybe(list(browserVaultItem)) }),
  });
}

/** The entries that all members of a project share for one of its files, links or notes. */
export interface SharedEntries {
  readonly vault_logins: readonly StoredEntry[];
  readonly vault_notes: readonly StoredEntry[];
}

interface SharedEntriesAnswer extends SharedEntries {
  readonly has_vault_data: boolean;
  /** The person has no key to this vault, and finds an empty entry in place of each, to count them. */
  readonly needs_access?: boolean;
}

const typeOf = ({ resource_type }: VaultResource) => ({ resource_type: resource_type || 'project_resource' });

export function getSharedEntries(resource: VaultResource) {
  return authorizedFetch({
    url: apiPath`/vault/resources/${resource.id}/vault`,
    params: typeOf(resource),
    expecting: carried<SharedEntriesAnswer>(
      { vault_logins: storedEntries, vault_notes: storedEntries, has_vault_data: false },
      // Otherwise an answer without a list is none: taken for an empty one and saved, it would delete what is stored.
      ({ has_vault_data, needs_access }) =>
        has_vault_data === false || needs_access ? { vault_logins: [], vault_notes: [] } : {},
    ),
  });
}

/** Replaces both lists: what is not in them is gone. */
export function saveSharedEntries(resource: VaultResource, { vault_logins, vault_notes }: SharedEntries) {
  return authorizedFetch({
    url: apiPath`/vault/resources/${resource.id}/vault`,
    method: 'PUT',
    params: typeOf(resource),
    data: { vault_logins, vault_notes },
  });
}

/** A login or note that only its owner sees. */
export type PersonalEntry = StoredEntry & { readonly item_type: 'login' | 'note'; readonly label: string };

export function getPersonalEntries(resource: VaultResource) {
  return authorizedFetch({
    url: apiPath`/vault/resources/${resource.id}/personal`,
    params: typeOf(resource),
    expecting: carried<{
      readonly personal_logins: readonly StoredEntry[];
      readonly personal_notes: readonly StoredEntry[];
    }>({ personal_logins: storedEntries, personal_notes: storedEntries }),
  });
}

export function createPersonalEntry(resource: VaultResource, entry: PersonalEntry) {
  return authorizedFetch({
    url: apiPath`/vault/resources/${resource.id}/personal`,
    method: 'POST',
    params: typeOf(resource),
    data: entry,
    expecting: carried<{ readonly item: { readonly id: number } }>({ item: record({ id: neededNumber }) }),
  });
}

export function updatePersonalEntry(resource: VaultResource, id: number, entry: PersonalEntry) {
  const url = apiPath`/vault/resources/${resource.id}/personal/${id}`;
  return authorizedFetch({ url, method: 'PUT', params: typeOf(resource), data: entry });
}

export function deletePersonalEntry(resource: VaultResource, id: number) {
  const url = apiPath`/vault/resources/${resource.id}/personal/${id}`;
  return authorizedFetch({ url, method: 'DELETE', params: typeOf(resource) });
}
