// @vitest-environment node
import { act } from '@testing-library/react';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { encryptField, generateVaultKey } from '#core/lib/vault/vaultCrypto.ts';
import type { UserData } from '#core/records/person.ts';
import type { StoredEntry } from '#core/records/vault.ts';
import { startSession } from '#core/session/session.ts';
import { projectId } from '#sandbox/demoIds.ts';
import { type Sandbox, startSandbox } from '#sandbox/startSandbox.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import type { ConfirmOptions } from '#ui/dialogs/confirmDelete.tsx';
import {
  type EntryKind,
  type EntryOf,
  newLogin,
  newNote,
  type ResourceVault,
  type TypedLogin,
  type TypedNote,
} from './entries.ts';
import { type OpenResource, useResourceVault } from './useResourceVault.ts';

// An imitated page around the platform's own fetch and bytes.
const { settings, told, tell, question } = await vi.hoisted(async () => {
  // These imports are made inside the hoisted block because it runs before the static imports of
  // the file, whose modules may look for a DOM or for settings as they load.
  const { Window } = await import('happy-dom');
  const { populateGlobal } = await import('vitest/runtime');
  // Keeps the platform's own globals before the imitated ones overwrite them. The three event
  // classes are left out, so those of happy-dom stay in place and its nodes are given events of
  // their own kind.
  const {
    Event: _event,
    CustomEvent: _custom,
    EventTarget: _target,
    ...own
  } = Object.getOwnPropertyDescriptors(globalThis);
  populateGlobal(globalThis, new Window({ url: 'http://localhost/' }), { bindFunctions: true });
  // Puts the kept globals back over the window's. After this, fetch and the byte arrays are Node's
  // again, and only names that Node lacks, plus the event classes, come from the window.
  Object.defineProperties(globalThis, own);
  const told: string[] = [];
  const tell = (text: string) => void told.push(text);
  // The mocks below hand out these very objects, so tests change them in place. API_BASE stays
  // empty until the server has started, and question holds the last thing that was asked.
  return { settings: { API_BASE: '' }, told, tell, question: { message: '', confirm: async () => {}, cancel() {} } };
});
vi.mock('#core/settings.ts', () => ({ settings }));
vi.mock('#core/errors/alerts.ts', () => ({ sendApiErrorAlert: vi.fn() }));
vi.mock('#ui/toasts/toasts.ts', () => ({ toastSuccess: tell, toastError: tell }));
vi.mock('#ui/dialogs/confirmDelete.tsx', () => ({
  confirmDelete({ message, onConfirm, onCancel }: Required<ConfirmOptions>) {
    question.message = message;
    question.cancel = onCancel;
    question.confirm = async () => {
      // An answer counts once. The reset comes before onConfirm runs, so a later confirm() finds a
      // function that does nothing, and agreed() can call it even for a save that asks nothing.
      question.confirm = async () => {};
      await onConfirm();
    };
    return () => {};
  },
}));

const LISTS = 'vault/resources/<id>/vault';
const ITEMS = 'vault/resources/<id>/personal';
const key = generateVaultKey();

let server: Sandbox;
/**
 * Both are undefined until beforeAll has signed them in, so they can be used inside tests but not
 * while the tests are being declared.
 */
let [mara, priya]: UserData[] = [];
beforeAll(async () => {
  server = await startSandbox();
  // The address is known only once the server runs, and signIn needs the server as well, so this
  // order has to stay.
  settings.API_BASE = server.url;
  [mara, priya] = await Promise.all([signIn(1), signIn(2)]);
  // Vitest runs a function returned from beforeAll as the teardown, after the last test.
  return () => server.close();
});
beforeEach(() => {
  for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  server.records.personalEntries = [];
  // Both arrays are emptied, not replaced, because tell and the server go on writing to the same
  // ones.
  server.steering.requests.length = told.length = 0;
  share();
});

async function signIn(user_id: number): Promise<UserData> {
  const body = JSON.stringify({ email: `user${user_id}@demo.test`, password: 'demo-Pass1' });
  const headers = { 'content-type': 'application/json' };
  const answer = await fetch(`${server.url}/api/login`, { method: 'POST', headers, body });
  return sampleUserData({ user_id, ...(await answer.json()) });
}

function stored(fields: StoredEntry, password: string, sealedWith = key): StoredEntry {
  // The exclamation mark relies on the password not being empty: encryptField may give nothing
  // back, which sealEntry allows for.
  const { encrypted, iv } = encryptField(password, sealedWith)!;
  return { ...fields, encrypted_password: encrypted, password_iv: iv };
}

/** What the project's people share for the file. */
function share(...vault_logins: StoredEntry[]) {
  // Replaces the first record as a whole, notes included. Called without logins, as before each
  // test, it leaves both lists empty.
  server.records.resourceVaults = [{ ...server.records.resourceVaults[0]!, vault_logins, vault_notes: [] }];
}
/**
 * Looked up at each call, because share() puts a new record in place and a list that was held on
 * to would be the old one.
 */
const shared = () => server.records.resourceVaults[0]!.vault_logins;
const received = () => server.steering.requests.map(({ request }) => request);

/** Says yes to what is asked before a save. */
const agreed = (save: () => Promise<boolean>) =>
  act(async () => {
    // The save starts first, since a move asks its question before it waits for anything.
    // Confirming earlier would answer nothing and leave the save hanging.
    const saving = save();
    await question.confirm();
    return saving;
  });

/** Opens the entries of a file, as somebody who is signed in then. */
async function open(userData = mara!) {
  startSession(userData);
  let vault!: ResourceVault;
  function Panel(props: OpenResource) {
    // Each render hands out its latest vault, so now() and login() see the present state, whereas
    // an entry taken earlier stays as it was opened.
    vault = useResourceVault(props);
    return null;
  }
  const onRefused = vi.fn<() => void>();
  const panel = (resource: OpenResource['resource']) => (
    <Panel resource={resource} projectId={projectId(1)} vaultKey={key} onRefused={onRefused} />
  );
  const { rerender } = renderInApp(panel({ id: 1 }), { state: { userData } });
  const settled = () => vi.waitFor(() => expect(vault.status).not.toBe('loading'));
  // The opened entry plays two parts: it fills in what the test does not type, and it is what the
  // save compares with. Without one, it is a new login.
  const send = (typed: Partial<TypedLogin>, opened = newLogin()) =>
    vault.saveVaultEntry('login', { ...opened, ...typed }, opened);
  await settled();
  return {
    onRefused,
    settled,
    now: () => vault,
    login: (label: string) => vault.logins.find((login) => login.label === label)!,
    send,
    save: (...typed: Parameters<typeof send>) => agreed(() => send(...typed)),
    async remove<Kind extends EntryKind>(kind: Kind, entry: EntryOf[Kind]) {
      // Deleting returns no promise. The test waits through question.confirm instead, which awaits
      // the onConfirm that does the deleting.
      vault.deleteVaultEntry(kind, entry);
      await act(() => question.confirm());
    },
    // Only the props change, so the same component goes on to another file, as when a person picks
    // the next one.
    goTo: (id: number) => rerender(panel({ id })),
  };
}

test('two people save one entry each, beside one that neither can open', async () => {
  // Sealed with a key that nobody here holds, and with a field of mixed values, to show that a
  // save passes on unread what it cannot open.
  const foreign = stored({ label: 'Shop', odd: [1.5, null, { a: '' }] }, 'x', generateVaultKey());
  // Mail and Bank share the id 1 on purpose, so an id alone cannot tell which entry a save is
  // meant for.
  share(stored({ id: 1, label: 'Mail' }, 'old'), foreign, stored({ id: 1, label: 'Bank' }, 'old'));
  const [hers, theirs] = [await open(mara), await open(priya)];
  expect(await theirs.save({ password: 'new bank' }, theirs.login('Bank'))).toBe(true);
  // Opening the second vault left priya signed in. Mara's save has to go out in her own name, and
  // from lists she read before Bank was changed.
  startSession(mara!);
  expect(await hers.save({ password: 'new mail' }, hers.login('Mail'))).toBe(true);

  // Comparing the text also catches a changed order of fields, which toEqual would let pass.
  expect(JSON.stringify(shared()[1])).toBe(JSON.stringify(foreign));
  const logins = [
    { label: 'Mail', password: 'new mail' },
    { label: 'Bank', password: 'new bank' },
  ];
  for (const { now } of [hers, await open()]) expect(now()).toMatchObject({ logins, unopened: 1 });
});

/**
 * Each row gives a name, whether the login was personal before (undefined for a new one), whether
 * it is to be personal, and the request that goes wrong. A move has two rows, since it takes two
 * requests: becoming personal is a POST to the items and a PUT of the shared lists without the
 * login.
 */
const SAVES = [
  ['a new shared login', undefined, false, `PUT ${LISTS}`],
  ['a new personal login', undefined, true, `POST ${ITEMS}`],
  ['a shared login', false, false, `PUT ${LISTS}`],
  ['a personal login', true, true, `PUT ${ITEMS}/<itemId>`],
  ['a login that becomes personal', false, true, `POST ${ITEMS}`],
  ['a login that leaves the shared ones', false, true, `PUT ${LISTS}`],
  ['a login that becomes shared', true, false, `PUT ${LISTS}`],
  ['a login that leaves the personal ones', true, false, `DELETE ${ITEMS}/<itemId>`],
] as const;

/** How the server fails a request. */
const TROUBLES = {
  // Here the change itself is turned down. In the next case only the answer goes astray, and the
  // save is still expected to end as a success.
  refuses: (request: string) => server.steering.fail(request, 503),
  'loses the answer to': (request: string) => server.steering.loseAnswer(request),
  'dies after': (request: string) => {
    const { steering } = server;
    steering.loseAnswer(request);
    // Bound before the spy takes its place, so the replacement can still call the real method.
    const note = steering.note.bind(steering);
    const noting = vi.spyOn(steering, 'note').mockImplementation((logged) => {
      if (logged.request === request) {
        noting.mockRestore();
        // The reading that could show whether the change arrived fails too. For a PUT to a
        // personal item this is the GET of the items, for a PUT of the lists the GET of the lists.
        steering.fail(`GET ${request.includes(ITEMS) ? ITEMS : LISTS}`, 503);
      }
      return note(logged);
    });
  },
};

// Three troubles times eight saves make 24 cases.
test.each(
  Object.entries(TROUBLES).flatMap(([name, trouble]) => SAVES.map((save) => [name, ...save, trouble] as const)),
)(
  'when the server %s it, %s is neither lost nor doubled',
  async (name, _, wasPersonal, isPersonal, request, trouble) => {
    const other = stored({ id: 1, label: 'Other' }, 'stays');
    share(other);
    const { login, save, now } = await open();
    const isNew = wasPersonal === undefined;
    if (!isNew) await save({ label: 'Mail', password: 'old', isPersonal: wasPersonal });
    const opened = isNew ? newLogin() : login('Mail');
    const typed = { label: 'Mail', password: 'typed', isPersonal };
    // Storing the first version has already told of a success, which must not be taken for one of
    // the save under test.
    told.length = 0;

    trouble(request);
    const isSaved = await save(typed, opened);
    // With a lost answer, the save can still find out that it went through. In the other two cases
    // it must report a failure, even where the server did store the change.
    expect(isSaved).toBe(name === 'loses the answer to');
    expect(told.some((text) => /^Moved|(Shared|Personal) login saved$/.test(text))).toBe(isSaved);
    const inStore = () => [...shared(), ...server.records.personalEntries.map(({ entry }) => entry)];
    // Looks in both places at once: halfway through a failed move the login may be in either, but
    // it must be in one of them.
    if (!isNew) expect(inStore()).toContainEqual(expect.objectContaining({ label: 'Mail' }));

    // The form is still open, and the person tries again.
    const corrected = { ...typed, password: 'corrected' };
    // The retry passes the same opened entry as the first attempt, though the store may hold the
    // first attempt by now. It has to replace that and not add a second login.
    if (!isSaved) expect(await save(corrected, opened)).toBe(true);
    expect(shared()[0]).toEqual(other);
    // The hook's own state and a fresh reading must agree. Matching against a list of one also
    // fails if Mail is there twice.
    for (const { logins } of [now(), (await open()).now()])
      expect(logins.filter(({ label }) => label === 'Mail')).toMatchObject([isSaved ? typed : corrected]);
  },
);

const bank = stored({ id: 1, label: 'Bank' }, 'bank');
const [mail, changed] = [stored({ label: 'Mail' }, 'old'), stored({ label: 'Mail' }, 'theirs')];

// Each row gives what was stored when the login was opened and what is stored by the time of the
// save. In the third, Bank has the id that Mail had, so going by id would overwrite or delete the
// wrong login.
test.each<[string, StoredEntry, readonly StoredEntry[]]>([
  ['changed it', { ...mail, id: 1 }, [{ ...changed, id: 1 }]],
  ['changed it, which has no id', mail, [changed]],
  ['deleted it, while another has its id', { ...mail, id: 1 }, [bank]],
  ['marked it as deleted', mail, [{ ...mail, deleted: true }]],
])('nothing is sent for a login when somebody else has %s', async (_, before, after) => {
  share(before);
  const { login, save, remove } = await open();
  const opened = login('Mail');
  share(...after);
  // Tries a plain edit and then a move to the personal ones. With the deletion below, that makes
  // the three messages counted.
  for (const isPersonal of [false, true]) expect(await save({ password: 'mine', isPersonal }, opened)).toBe(false);
  await remove('login', opened);
  expect(told).toHaveLength(3);
  expect(told).toContainEqual(expect.stringContaining('was not deleted'));
  expect(server.steering.requests.every(({ method }) => method === 'GET')).toBe(true);
  expect(shared()).toEqual(after);
});

test('an edit leaves alone what it does not concern, and nothing that is empty is sealed', async () => {
  // This pair does not open, so the form shows the field as empty. Saving it as empty counts as
  // unchanged, and the pair must come back just as it was.
  const broken = { encrypted_totp_secret: 'AAAA', totp_secret_iv: 'AAAA' };
  const kept = {
    id: 7,
    created_by: 1002,
    history: [{ label: 'Older' }, { label: {}, modified_at: 5 }],
    odd: { from: 'a newer client' },
    ...broken,
  };
  const { encrypted: encrypted_notes, iv: notes_iv } = encryptField('To be removed', key)!;
  share({ ...stored({ ...kept, label: 'Mail' }, 'old'), encrypted_notes, notes_iv });
  const { login, save } = await open();
  const custom_fields = [{ key: 'PIN', value: '4711', sensitive: true }];
  expect(login('Mail')).toMatchObject({
    notes: 'To be removed',
    totp_secret: undefined,
    history: [{ label: 'Older' }, {}],
  });
  // Password and notes had a value and are emptied, so their pairs must vanish. The field
  // totp_secret was never readable, so its pair stays.
  await save({ password: '', notes: '', totp_secret: '', custom_fields }, login('Mail'));
  const pair = { encrypted_custom_fields: expect.any(String), custom_fields_iv: expect.any(String) };
  expect(shared()).toEqual([{ ...kept, label: 'Mail', ...pair }]);
  expect(login('Mail')).toMatchObject({ username: '', password: '', custom_fields });

  await save({ isPersonal: true }, login('Mail'));
  // The id belongs to the shared list, so it is not among what is expected of the personal entry.
  // Everything else has to come along.
  const { id: _id, ...moved } = kept;
  expect(server.records.personalEntries).toMatchObject([{ entry: { ...moved, item_type: 'login', ...pair } }]);
});

test.each([
  [false, 'Everybody else in this project will lose it.'],
  [true, 'Everybody in this project will read it.'],
])('a login that was personal (%s) becomes the opposite only when asked', async (isPersonal, message) => {
  const { login, save, send } = await open();
  await save({ label: 'Mail', password: 'old', isPersonal });
  server.steering.requests.length = 0;
  // Uses send and not save, so the question stays open and the test can read it before cancelling.
  const saving = send({ isPersonal: !isPersonal }, login('Mail'));
  expect(question.message).toBe(message);
  question.cancel();
  expect(await saving).toBe(false);
  expect(received()).toEqual([]);
});

test('a note is stored in plain text or sealed, as the person says', async () => {
  const { now } = await open();
  const save = (typed: Partial<TypedNote>, opened = newNote()) =>
    agreed(() => now().saveVaultEntry('note', { ...opened, ...typed }, opened));
  const row = () => server.records.resourceVaults[0]!.vault_notes[0]!;
  await save({ label: 'Gate', content: '0815' });
  // Nothing is sealed for a plain note, so neither half of the encrypted pair may appear, not even
  // an empty one.
  expect(row()).toEqual({ id: expect.any(Number), label: 'Gate', encrypted: false, plain_content: '0815' });
  await save({ encrypted: true }, now().notes[0]);
  expect(row()).not.toHaveProperty('plain_content');
  expect(row()).toMatchObject({ encrypted: true, encrypted_content: expect.any(String) });
  // A personal entry keeps the flag as is_encrypted, where a shared one has encrypted.
  await save({ isPersonal: true }, now().notes[0]);
  expect(server.records.personalEntries[0]!.entry).toMatchObject({
    item_type: 'note',
    is_encrypted: true,
    encrypted_content: expect.any(String),
  });
  expect((await open()).now().notes).toMatchObject([{ label: 'Gate', content: '0815', isPersonal: true }]);
});

test('two saves at once go one after the other; none goes out for somebody who has signed out', async () => {
  const { now, send } = await open();
  const sendAll = (...labels: string[]) => act(() => Promise.all(labels.map((label) => send({ label }))));
  // The delay keeps the first save busy while the second is already asked for. If both read the
  // list at the same time, the later PUT would drop the other's entry.
  server.steering.delay(`PUT ${LISTS}`, 50);
  expect(await sendAll('A', 'B')).toEqual([true, true]);
  expect(now().logins).toMatchObject([{ label: 'A' }, { label: 'B' }]);

  server.steering.delay(`GET ${LISTS}`, 50);
  told.length = 0;
  const saves = sendAll('C', 'D');
  // Waits until a save has begun to read, so that the sign-in below falls between its reading and
  // its writing, while the other save has not had its turn.
  await vi.waitFor(() => expect(received().at(-1)).toBe(`GET ${LISTS}`));
  startSession(priya!);
  expect(await saves).toEqual([false, false]);
  expect(shared()).toHaveLength(2);
  // The person who is signed in now must not hear of saves that were somebody else's.
  expect(told).toEqual([]);
});

test('entries are shown only where they belong', async () => {
  share(stored({ id: 1, label: 'Mail' }, 'old'));
  const { now, goTo, settled, send, login } = await open();
  const opened = login('Mail');

  // What is saved goes to where it began, though the person has gone on.
  server.steering.delay(`GET ${LISTS}`, 50);
  const saving = send({ password: 'new' }, opened);
  goTo(2);
  // Checked without waiting: the entries of file 1 must be gone from the first render for file 2.
  expect(now()).toMatchObject({ status: 'loading', logins: [] });
  expect(await saving).toBe(true);
  await settled();
  expect(now()).toMatchObject({ logins: [], notes: [], unopened: 0 });
  expect(shared()).toMatchObject([{ label: 'Mail' }]);

  goTo(1);
  await vi.waitFor(() => expect(now().logins).toMatchObject([{ password: 'new' }]));
});

test.each(['GET', 'PUT'])('a refused %s takes away what was open', async (method) => {
  share(stored({ id: 1, label: 'Mail' }, 'old'));
  const { now, save, onRefused } = await open();
  server.steering.fail(`${method} ${LISTS}`, 403);
  if (method === 'GET') await act(async () => now().reload());
  else expect(await save({ label: 'New' })).toBe(false);
  await vi.waitFor(() => expect(onRefused).toHaveBeenCalledOnce());
  // The key is still passed in here, as onRefused is only a mock. The list is empty because the
  // hook drops what it had read.
  expect(now().logins).toEqual([]);
});

test.each([
  ['lacks a list', { vault_logins: [] }, 'failed'],
  ['says that there are none', { has_vault_data: false }, 'ready'],
])('an answer that %s', async (_, answer, status) => {
  share(stored({ id: 1, label: 'Mail' }, 'old'));
  server.steering.fail(`GET ${LISTS}`, 200, answer, 2);
  const { now, save } = await open();
  expect(now().status).toBe(status);
  // When it is unknown what is stored, a save must fail, or it would write a list that leaves out
  // the entries it never saw.
  expect(await save({ label: 'New' })).toBe(status === 'ready');
});
