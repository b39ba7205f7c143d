/*
 * Runs the vault routes against a fresh sandbox for each test, playing the browser's part with
 * generated key pairs, wrapped keys and sealed blobs. Some situations are set up by editing
 * server.records directly instead of through requests. The tests follow a vault from founding to
 * sharing, then check refusals, entries of links, personal entries and unreadable input. They name
 * demo users, projects and requests by number, so changes to that data can break them.
 */
import { afterEach, beforeEach, expect, it, test } from 'vitest';
import {
  encrypt,
  encryptPrivateKey,
  generateKeyPair,
  generateSalt,
  generateVaultKey,
  unwrapVaultKey,
  wrapVaultKeyForPublicKey,
} from '#core/lib/vault/vaultCrypto.ts';
import type {
  BrowserVaultItem,
  ProjectVault,
  StoredEntry,
  VaultAccessRequest,
  VaultMember,
} from '#core/records/vault.ts';
import { projectId, who } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox()));
afterEach(() => server.close());

const [trailFinder, shopCare, newsletter] = [projectId(1), projectId(2), projectId(3)];
/**
 * Sealed with a key that is thrown away at once, so nobody can open it. That is enough wherever
 * only the shape of the value counts.
 */
const sealed = () => {
  const { encrypted, iv } = encrypt({ name: 'Shop' }, generateVaultKey());
  return { type: 'login', encrypted_blob: encrypted, blob_iv: iv };
};
/**
 * Wraps a new random vault key on each call. The result is well formed but does not open anything
 * that another vault key has sealed.
 */
const keyFor = (publicKey: string) => wrapVaultKeyForPublicKey(generateVaultKey(), publicKey);
const publicKeyOf = (user: number) => server.records.vaultUsers.find(({ user_id }) => user_id === user)!.public_key;
/**
 * Takes the id of a company user, such as who.mara, and not a user_id. Only the link to the
 * project goes; a vault key on record stays.
 */
const takeOut = (member: number, project: string) => {
  server.records.projectUsers = server.records.projectUsers.filter(
    (link) => link.company_user_id !== member || link.project_id !== project,
  );
};

/**
 * Makes a new key pair on each call and sends the private key only in encrypted form. The open
 * private key is returned so that a test can unwrap what the server hands out.
 */
async function setMasterPassword(ask: Ask) {
  const { publicKey, privateKey } = generateKeyPair();
  const salt = generateSalt();
  const keys = { public_key: publicKey, encrypted_private_key: await encryptPrivateKey(privateKey, 'x', salt), salt };
  const answer = await ask('POST vault/auth/initialize', { ...keys, device_fingerprint: 'f', device_name: 'Tablet' });
  return { answer, publicKey, privateKey, keys };
}

test('one person founds a vault, another asks for it, is granted it and reads what is shared', async () => {
  const [mara, theo] = [await signIn(server, 1), await signIn(server, 4)];
  const heard = await listen(server, 1);
  // Theo has to be on the project's team before he can ask for its key, so the link is written
  // straight into the records.
  server.records.projectUsers.push({
    id: 99,
    project_id: newsletter,
    company_user_id: who.theo,
    default_user_rate: null,
  });
  const path = `vault/${newsletter}`;
  const uninitialized = { needs_access: true, vault_uninitialized: true };
  expect(await mara(`GET ${path}/items`)).toMatchObject(uninitialized);
  // Kept for the whole test: what Theo unwraps at the end must be this very key.
  const projectKey = generateVaultKey();
  const wrapped_key = wrapVaultKeyForPublicKey(projectKey, publicKeyOf(1));
  expect(await mara(`POST ${path}/bootstrap`, { wrapped_key })).toMatchObject({ http: 200 });

  expect(await theo(`POST ${path}/request-access`)).toMatchObject({ http: 409 }); // without a master password
  const his = await setMasterPassword(theo);
  expect(his.answer).toMatchObject({ http: 200, device_id: 2 });
  expect((await setMasterPassword(theo)).answer).toMatchObject({ http: 409, error: expect.any(String) });
  // The address sent is not his own, yet he gets the keys from his first attempt. The refused
  // second one, which had a new key pair, left no trace.
  expect(await theo('POST vault/auth/encrypted-key', { email: 'user1@demo.test' })).toMatchObject(his.keys);
  expect(await theo('GET vault/auth/status')).toMatchObject({
    initialized: true,
    devices: [{ device_name: 'Tablet' }],
  });

  // The wrapped key is well formed, so the refusal can only come from the vault having been
  // founded already.
  const refounding = await theo(`POST ${path}/initialize`, { encrypted_vault_key: keyFor(his.publicKey) });
  expect(refounding).toMatchObject({ http: 409, error: expect.stringContaining('already initialized') });
  const { request_id } = await theo(`POST ${path}/request-access`);
  expect(await theo(`POST ${path}/request-access`)).toMatchObject({ request_id }); // one is enough
  // The notice arrives apart from the answers, hence the polling. It is a single one although
  // access was requested twice.
  await expect
    .poll(() => heard)
    .toMatchObject([{ item_type: 'VAULT_ACCESS_REQUEST', link: '/vault', users_list: [1], users_to_notify: [1] }]);

  const { data } = await mara<{ data: VaultAccessRequest[] }>('GET vault/access-requests/all');
  expect(data.find(({ id }) => id === request_id)).toMatchObject({ vault_id: newsletter, requester_user_id: 4 });
  const { members } = await mara<{ members: VaultMember[] }>(`GET ${path}/members`);
  const { public_key } = members.find(({ user_id }) => user_id === 4)!;
  const encrypted_vault_key = wrapVaultKeyForPublicKey(projectKey, public_key!);
  // A request cannot be approved while its person has no key. The same call succeeds once
  // grant-access has stored one.
  expect(await mara(`PUT vault/access-requests/${request_id}`, { status: 'approved' })).toMatchObject({ http: 409 });
  await mara(`POST ${path}/grant-access`, { user_id: 4, encrypted_vault_key });
  expect(await mara(`PUT vault/access-requests/${request_id}`, { status: 'approved' })).toMatchObject({ http: 200 });
  await mara(`POST ${path}/grant-access`, { user_id: 4, encrypted_vault_key: keyFor(public_key!) }); // changes nothing

  const login = sealed();
  const { id } = await mara(`POST ${path}/items`, { ...login, domain: 'shop.example' });
  const opened = await theo<{ wrapped_key: string }>(`GET ${path}/items`);
  // Had the second grant replaced the key, unwrapping would give another vault key than the one
  // Mara founded the vault with.
  expect(unwrapVaultKey(opened.wrapped_key, his.privateKey)).toBe(projectKey);
  const { type: _type, ...blob } = login;
  expect(opened).toMatchObject({ items: [{ id, owner_company_user_id: who.mara, ...blob }] });

  // Sharing a vault lets Theo change Mara's item but not delete it.
  expect(await theo(`DELETE ${path}/items/${id}`)).toMatchObject({ http: 409, error: expect.any(String) });
  expect(await theo(`PUT ${path}/items/${id}`, { ...sealed(), domain: null })).toMatchObject({ http: 200 });
  const personal = await theo('POST vault/personal', { ...sealed(), project_id: newsletter });
  // Mara cannot promote what Theo keeps for himself; to her it does not exist.
  expect(await mara(`POST ${path}/items/${personal.id}/promote`, sealed())).toMatchObject({ http: 404 });
  // Promoting sends the entry sealed again. It then leaves his personal list and shows up in the
  // vault under the same id, with him as its owner.
  await theo(`POST ${path}/items/${personal.id}/promote`, sealed());
  expect(await theo('GET vault/personal')).toMatchObject({ items: [] });
  expect(await mara(`GET ${path}/items`)).toMatchObject({
    items: [{ id }, { id: personal.id, owner_company_user_id: who.theo }],
  });
});

test('sharing reaches everybody without a key, but nobody whose request waits for an answer or was denied', async () => {
  const [mara, june] = [await signIn(server, 1), await signIn(server, 9)];
  // One id is sent as text and one as a number, since both have to be understood.
  const share = (project: string) =>
    mara(`POST vault/${project}/wrap-keys`, {
      keys: ['9', 3].map((user_id) => ({ user_id, wrapped_key: keyFor(publicKeyOf(Number(user_id))) })), // 3 is in neither
    });
  const knowsJune = async () =>
    (await mara<{ members: VaultMember[] }>(`GET vault/${trailFinder}/members`)).members.some(
      (row) => row.user_id === 9,
    );
  // June has no key and no request in this project, so she gets one unasked; in the project below
  // her request is still waiting.
  expect(await share(projectId(4))).toMatchObject({ granted: [9] });
  expect(await share(projectId(4))).toMatchObject({ granted: [] }); // has one by now

  // While the request waits she is listed among the members but is not granted a key. After the
  // denial she is not listed either.
  expect([await knowsJune(), await share(trailFinder)]).toMatchObject([true, { granted: [] }]);
  await mara('PUT vault/access-requests/2', { status: 'denied' });
  expect([await knowsJune(), await share(trailFinder)]).toMatchObject([false, { granted: [] }]);
  const grant = { user_id: 9, encrypted_vault_key: keyFor(publicKeyOf(9)) };
  // A denial also blocks a direct grant, until June asks again.
  expect(await mara(`POST vault/${trailFinder}/grant-access`, grant)).toMatchObject({ http: 409 });
  expect(await june(`GET vault/${trailFinder}/my-access-request`)).toMatchObject({ status: 'denied' });

  await june(`POST vault/${trailFinder}/request-access`);
  expect(await knowsJune()).toBe(true);
  expect(await mara(`POST vault/${trailFinder}/grant-access`, grant)).toMatchObject({ http: 200 });
  expect(await june(`GET vault/${trailFinder}/items`)).toMatchObject({ wrapped_key: grant.encrypted_vault_key });
});

const RESOURCE = 'vault/resources/1';
/**
 * The bodies are well formed, so a refusal has to come from the missing access and not from
 * unreadable input. The bootstrap goes to the newsletter project, whose vault has not been
 * founded, so that no conflict hides the refusal.
 */
const REQUESTS: readonly (readonly [request: string, sent?: object])[] = [
  [`GET vault/${trailFinder}/items`],
  [`POST vault/${trailFinder}/items`, sealed()],
  [`PUT vault/${trailFinder}/items/1`, sealed()],
  [`DELETE vault/${trailFinder}/items/3`],
  [`POST vault/${trailFinder}/items/2/promote`, sealed()],
  [`GET vault/${trailFinder}/members`],
  [`POST vault/${trailFinder}/wrap-keys`, { keys: [] }],
  [`POST vault/${trailFinder}/request-access`],
  [`GET vault/${trailFinder}/my-access-request`],
  [`POST vault/${trailFinder}/grant-access`, { user_id: 9, encrypted_vault_key: keyFor(generateKeyPair().publicKey) }],
  [`POST vault/${newsletter}/bootstrap`, { wrapped_key: keyFor(generateKeyPair().publicKey) }],
  [`GET ${RESOURCE}/vault`],
  [`PUT ${RESOURCE}/vault`, { vault_logins: [], vault_notes: [] }],
  [`GET ${RESOURCE}/personal`],
  [`POST ${RESOURCE}/personal`, { item_type: 'note' }],
  [`DELETE ${RESOURCE}/personal/1`],
];
// Each row gives the user, the expected status and a change that takes access away. A person from
// another company gets 404, as if the project did not exist, where the others get 403.
it.each([
  ['a guest of the project', 6, 403, () => {}],
  ['somebody who has become a guest', 1, 403, () => changeMara({ user_role: 'guest_user' })],
  ['a colleague outside the project', 3, 403, () => {}],
  [
    'somebody who was taken out, with a key on record',
    1,
    403,
    () => [trailFinder, newsletter].forEach((project) => takeOut(who.mara, project)),
  ],
  [
    'somebody who now works in another company',
    1,
    404,
    () => (server.records.users = server.records.users.map((row) => ({ ...row, current_company_id: 102 }))),
  ],
])('refuses %s', async (_, user, http, arrange) => {
  const ask = await signIn(server, user);
  // Runs after signing in, so the access is lost in the middle of a session. Rights remembered
  // from the sign-in would let these requests through.
  arrange();
  // Taken after arrange, whose own changes must not count as a difference.
  const before = JSON.stringify(server.records);
  for (const [request, sent] of REQUESTS) {
    // The request is passed as the message, so that a failure names the one that got through.
    expect(await ask(request, { ...sent }), request).toMatchObject({ http, message: expect.any(String) });
  }
  expect(JSON.stringify(server.records)).toBe(before);
  if (user === 6) return;
  // An owner may know that there is a vault.
  const { data = [] } = await ask<{ data?: ProjectVault[] }>('GET vault');
  // The defaults stand for a list without this project. A listed project has to show the same
  // values, so both outcomes pass.
  const { has_access = false, encrypted_vault_key = null } = data.find(({ id }) => id === trailFinder) ?? {};
  expect({ has_access, encrypted_vault_key }).toEqual({ has_access: false, encrypted_vault_key: null });
  // Searches the whole answer as text, so the project's id may not turn up in any field.
  expect(JSON.stringify(await ask('GET vault/browser/items'))).not.toContain(trailFinder);
});

function changeMara(fields: object) {
  const { records } = server;
  records.companyUsers = records.companyUsers.map((row) => (row.id === who.mara ? { ...row, ...fields } : row));
}

// Two people leave, Mara and June, and Mara also becomes a guest. The members shrink from [1, 2,
// 4, 9] to [2, 4], and the requests [1, 2] both disappear.
it('shows colleagues neither the people who have left a project nor their requests', async () => {
  const priya = await signIn(server, 2);
  const seen = async () => {
    const { members } = await priya<{ members: VaultMember[] }>(`GET vault/${trailFinder}/members`);
    const { data } = await priya<{ data: VaultAccessRequest[] }>('GET vault/access-requests/all');
    return [members.map(({ user_id }) => user_id), data.map(({ id }) => id)];
  };
  expect(await seen()).toEqual([
    [1, 2, 4, 9],
    [1, 2],
  ]);
  takeOut(who.mara, trailFinder);
  takeOut(who.june, trailFinder);
  changeMara({ user_role: 'guest_user' });
  expect(await seen()).toEqual([[2, 4], []]);
});

test('entries of a link come back as they were sent, and nothing but lists is stored', async () => {
  const [mara, june] = [await signIn(server, 1), await signIn(server, 9)];
  // Entries without an id, with nested or unknown fields and marked as deleted, to show that the
  // server neither tidies nor drops them.
  const vault_logins = [
    { label: 'No id', odd: { deep: [1.5, null] }, url: 'https://a.shop.example/x' },
    { deleted: true },
  ];
  const lists = { vault_logins, vault_notes: [] };
  expect(await mara(`PUT ${RESOURCE}/vault`, lists)).toMatchObject({ http: 200 });
  // In turn: a missing list, an object in place of a list, a list of text and a body that is
  // itself a list. A PUT needs both lists, even if one is empty.
  for (const wrong of [{ vault_logins }, { ...lists, vault_notes: {} }, { ...lists, vault_logins: ['x'] }, []]) {
    expect(await mara(`PUT ${RESOURCE}/vault`, wrong)).toMatchObject({ http: 422 });
  }
  // toEqual and not toMatchObject, so that an added field such as needs_access would fail the
  // test.
  expect(await mara(`GET ${RESOURCE}/vault`)).toEqual({ success: true, http: 200, has_vault_data: true, ...lists });
  // Without a key June learns how many there are.
  expect(await june(`GET ${RESOURCE}/vault`)).toMatchObject({ needs_access: true, vault_logins: [{}, {}] });
  // The empty objects above would match entries with fields too, so only this search shows that no
  // label gets out.
  expect(JSON.stringify(await june(`GET ${RESOURCE}/vault`))).not.toContain('No id');
  expect(await june(`PUT ${RESOURCE}/vault`, lists)).toMatchObject({ http: 403, needs_access: true });

  // The stored address is on a subdomain of the one asked for and is still found. The deleted
  // entry, which has no address, is not.
  const { items } = await mara<{ items: BrowserVaultItem[] }>('GET vault/browser/items', { domain: 'shop.example' });
  expect(items).toMatchObject([
    { label: 'No id', resource_name: 'Staging site', project_name: 'Trail finder', is_personal: false },
  ]);
});

test('personal entries are their owner’s alone', async () => {
  const [mara, priya] = [await signIn(server, 1), await signIn(server, 2)];
  const note = { item_type: 'note', label: 'Mine', is_encrypted: false, plain_content: 'x', odd: 1 };
  // The id and user_id sent along must not count: the entry goes to Mara under the id in the
  // answer, and Priya, who is user 2, sees nothing of it.
  const { item } = await mara<{ item: StoredEntry }>(`POST ${RESOURCE}/personal`, { ...note, id: 1, user_id: 2 });
  const path = `${RESOURCE}/personal/${String(item.id)}`;
  expect(await mara(`GET ${RESOURCE}/personal`)).toMatchObject({ personal_notes: [{ ...note, id: item.id }] });
  expect(await priya(`GET ${RESOURCE}/personal`)).toMatchObject({ personal_logins: [], personal_notes: [] });
  expect([await priya(`PUT ${path}`, note), await priya(`DELETE ${path}`)]).toMatchObject([
    { http: 404 },
    { http: 404 },
  ]);
  // Replaces the entry whole, so plain_content and the other old fields are gone afterwards.
  await mara(`PUT ${path}`, { item_type: 'note', label: 'New' });
  expect((await mara(`GET ${RESOURCE}/personal`)).personal_notes).toEqual([
    { id: item.id, item_type: 'note', label: 'New' },
  ]);
  const ofMara = async (ask: Ask) =>
    (await ask<{ items: BrowserVaultItem[] }>('GET vault/browser/items')).items.filter((row) => row.is_personal);
  // The empty object stands for a second entry whose fields are not compared; only the number of
  // Mara's entries matters there.
  expect([await ofMara(mara), await ofMara(priya)]).toMatchObject([[{ label: 'My own account' }, {}], []]);
});

// The values fail in different ways. 'open' is proper base64 but decodes to 3 bytes where 32 are
// needed, the JSON texts are no base64 or lack a nonce, and btoa('my secret') gives only 9 bytes
// where sealedValue asks for more than 16.
it.each([
  ['auth/initialize', { public_key: 'open', encrypted_private_key: 'my secret', salt: '', device_fingerprint: 'f' }],
  [`${shopCare}/bootstrap`, { wrapped_key: '{"encrypted":"my secret"}' }],
  [`${trailFinder}/items`, { type: 'login', encrypted_blob: '{"password":"my secret"}', blob_iv: '' }],
  ['personal', { type: 'login', encrypted_blob: btoa('my secret'), blob_iv: btoa('x') }],
  [`${trailFinder}/wrap-keys`, { keys: [null] }],
  [`${trailFinder}/wrap-keys`, { keys: 'all' }],
])('stores nothing that is not sealed: %s', async (path, sent) => {
  // Mara already has a master password, so the first row also shows that fields are read before
  // the conflict is looked for: 422 and not 409.
  const mara = await signIn(server, 1);
  expect(await mara(`POST vault/${path}`, sent)).toMatchObject({ http: 422 });
});
