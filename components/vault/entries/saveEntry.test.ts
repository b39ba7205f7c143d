// @vitest-environment node
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { encryptField, generateVaultKey } from '#core/lib/vault/vaultCrypto.ts';
import type { StoredEntry } from '#core/records/vault.ts';
import { startSession } from '#core/session/session.ts';
import { type Sandbox, startSandbox } from '#sandbox/startSandbox.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { ChangedMeanwhile, readPlace } from './changeStored.ts';
import { type LoginEntry, newLogin } from './entries.ts';
import { openEntries } from './openEntries.ts';
import { deleteEntry, saveEntry } from './saveEntry.ts';
import { sealEntry } from './sealEntry.ts';

// A browser's storage around the platform's own fetch, which an imitated browser would replace by its own.
const settings = await vi.hoisted(async () => {
  // Hoisted, so that these globals exist before the imported modules are evaluated. The imitated
  // lock runs its callback at once, as nothing competes for it here.
  const { Window } = await import('happy-dom');
  const window = new Window({ url: 'http://localhost/' });
  const { localStorage, sessionStorage } = window;
  const navigator = { locks: { request: (_name: string, _options: object, run: () => unknown) => run() } };
  for (const [name, value] of Object.entries({ window, localStorage, sessionStorage, navigator })) {
    Object.defineProperty(globalThis, name, { value, configurable: true });
  }
  // `beforeAll` writes the address into this very object, which the mock of the settings hands
  // out. It has to be changed in place, not replaced.
  return { API_BASE: '' };
});
vi.mock('#core/settings.ts', () => ({ settings }));
vi.mock('#ui/toasts/toasts.ts', () => ({ toastSuccess: vi.fn() }));

const resource = { id: 1, resource_type: 'project_resource' } as const;
const LISTS = 'vault/resources/<id>/vault';
const ITEMS = 'vault/resources/<id>/personal';
const key = generateVaultKey();

let server: Sandbox;
beforeAll(async () => {
  server = await startSandbox();
  settings.API_BASE = server.url;
  await signIn(1);
  // Vitest runs the returned function after the last test.
  return () => server.close();
});
beforeEach(() => {
  for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  server.records.personalEntries = [];
  share();
});

/**
 * Replaces the one session that all requests use, so a test that signs in somebody else has to
 * sign in user 1 again for what follows.
 */
async function signIn(user_id: number) {
  const body = JSON.stringify({ email: `user${user_id}@demo.test`, password: 'demo-Pass1' });
  const headers = { 'content-type': 'application/json' };
  const answer = await fetch(`${server.url}/api/login`, { method: 'POST', headers, body });
  startSession(sampleUserData({ user_id, ...(await answer.json()) }));
}

/**
 * Asks the server each time and gives new objects. `saveEntry` remembers its tries by object, so
 * an entry read again starts without any.
 */
const read = async () =>
  openEntries({ shared: await readPlace(resource, 'shared'), personal: await readPlace(resource, 'personal') }, key);
const labelled = async (label: string) => (await read()).logins.find((login) => login.label === label)!;

/** Saves what the form of an entry holds. */
function save(opened: LoginEntry, changes: Partial<LoginEntry>) {
  // `typed` is a copy, but `opened` is passed on as the same object, by which a second save finds
  // what the first one tried.
  const typed = { ...opened, ...changes };
  const place = typed.isPersonal ? 'personal' : 'shared';
  const sealed = sealEntry('login', typed, opened, key);
  return saveEntry({ resource, kind: 'login', opened, onStored() {} }, place, sealed);
}
const remove = (opened: LoginEntry) => deleteEntry({ resource, kind: 'login', opened, onStored() {} });

/**
 * With another key in `sealedWith` this makes an entry that `read` counts as unopened.
 */
function stored(fields: StoredEntry, password: string, sealedWith = key): StoredEntry {
  const { encrypted, iv } = encryptField(password, sealedWith)!;
  return { ...fields, encrypted_password: encrypted, password_iv: iv };
}

/** What the project's people share for the file. */
function share(...vault_logins: StoredEntry[]) {
  // Leaves a single record, with its other members kept. Without arguments the file has no shared
  // logins, which is how each test begins.
  server.records.resourceVaults = [{ ...server.records.resourceVaults[0]!, vault_logins, vault_notes: [] }];
}
const shared = () => server.records.resourceVaults[0]!.vault_logins;

test('two people save one entry each, beside one that neither can open', async () => {
  // Has fields and nested values that no opener knows, to show that saving beside it loses none of
  // them.
  const foreign = stored(
    { label: 'Shop', url: 'https://a.example', odd: [1.5, null, { a: '' }] },
    'x',
    generateVaultKey(),
  );
  // Both logins have the id 1 on purpose: only their other fields tell which one is meant.
  share(stored({ id: 1, label: 'Mail' }, 'old mail'), foreign, stored({ id: 1, label: 'Bank' }, 'old bank'));
  // Read before the other person saves, so this copy of the list still has "old bank". The later
  // save must build on what the server has by then, or "new bank" would be overwritten.
  const mara = await labelled('Mail');
  await signIn(2);
  const priya = await labelled('Bank');
  await save(priya, { password: 'new bank' });
  await signIn(1);
  await save(mara, { password: 'new mail' });

  // Compared as text, so that even the order of its fields has to be the same.
  expect(JSON.stringify(shared()[1])).toBe(JSON.stringify(foreign));
  expect(await read()).toMatchObject({
    logins: [
      { label: 'Mail', password: 'new mail' },
      { label: 'Bank', password: 'new bank' },
    ],
    unopened: 1,
  });
});

/**
 * Name, whether it was personal (undefined for a new one), whether it becomes so, and the request
 * that meets trouble. A move takes two requests, one to store and one to remove, so each direction
 * stands here twice.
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
  refuses: (request: string) => server.steering.fail(request, 503),
  'loses the answer to': (request: string) => server.steering.loseAnswer(request),
  'dies right after': (request: string) => {
    // The change is stored but its answer is lost, and the read by which `changeStored` would find
    // out fails too. That failure is set only once the request is noted, so that the reads before
    // it still succeed.
    const { steering } = server;
    steering.loseAnswer(request);
    const note = steering.note.bind(steering);
    const noting = vi.spyOn(steering, 'note').mockImplementation((logged) => {
      if (logged.request === request) {
        noting.mockRestore();
        steering.fail(`GET ${request.includes(ITEMS) ? ITEMS : LISTS}`, 503);
      }
      return note(logged);
    });
  },
};

test.each(
  Object.entries(TROUBLES).flatMap(([name, trouble]) => SAVES.map((save) => [name, ...save, trouble] as const)),
)(
  'when the server %s it, %s is neither lost nor doubled',
  async (name, _what, wasPersonal, isPersonal, request, trouble) => {
    const other = stored({ id: 1, label: 'Other' }, 'stays');
    share(other);
    const isNew = wasPersonal === undefined;
    if (!isNew) await save(newLogin(), { label: 'Mail', password: 'old', isPersonal: wasPersonal });
    // Read once and used for both tries, as a form that stays open would do.
    const opened = isNew ? newLogin() : await labelled('Mail');
    const typed = { label: 'Mail', password: 'typed', isPersonal };

    trouble(request);
    const isSaved = await save(opened, typed).then(
      () => true,
      () => false,
    );
    const between = (await read()).logins.filter(({ label }) => label === 'Mail');
    // A lost answer alone still ends as saved, because `changeStored` reads again and finds the
    // change. In the other two cases nothing confirms it.
    expect(isSaved).toBe(name === 'loses the answer to');
    // After a failure a move may have left the login in both places, which is allowed for now; an
    // entry that existed must be in at least one. A new one may be there or not.
    if (isSaved) expect(between).toMatchObject([typed]);
    else if (!isNew) expect(between).not.toHaveLength(0);

    // The form is still open, and the person tries again.
    const corrected = { ...typed, password: 'corrected' };
    // If the move to personal died after its POST, "old" is shared and "typed" is personal. This
    // try recognizes "typed" as its own, replaces it by "corrected" and then removes "old", which
    // leaves one.
    if (!isSaved) await save(opened, corrected);
    expect(shared()[0]).toEqual(other);
    const logins = (await read()).logins.filter(({ label }) => label === 'Mail');
    expect(logins).toMatchObject([isSaved ? typed : corrected]);
  },
);

const bank = stored({ id: 1, label: 'Bank' }, 'bank');
/**
 * These differ only in the sealed password, so a change has to be noticed without any help from
 * the label or the id.
 */
const [mail, changed] = [stored({ label: 'Mail' }, 'old'), stored({ label: 'Mail' }, 'theirs')];

// What the person saw comes first, then what the server has when they save. In the third case
// `bank` has the same id, which must not pass for the login; in the last there is no id by which
// to tell that it is gone.
test.each<[string, StoredEntry, readonly StoredEntry[]]>([
  ['changed it', { ...mail, id: 1 }, [{ ...changed, id: 1 }]],
  ['changed it, which has no id', mail, [changed]],
  ['deleted it, while another has its id', { ...mail, id: 1 }, [bank]],
  ['marked it as deleted', mail, [{ ...mail, deleted: true }]],
])('nothing is sent for a login when somebody else has %s', async (_, before, after) => {
  share(before);
  const opened = await labelled('Mail');
  share(...after);
  // Forgets the requests made while preparing, so that the last check sees only those of the tries
  // below.
  server.steering.requests.length = 0;
  // False saves in place and true moves the login to the personal ones. These take different
  // checks in `saveEntry`, and both must stop before sending.
  for (const isPersonal of [false, true])
    await expect(save(opened, { password: 'mine', isPersonal })).rejects.toBeInstanceOf(ChangedMeanwhile);
  await expect(remove(opened)).rejects.toBeInstanceOf(ChangedMeanwhile);
  // Reading is how the change gets noticed, so GET is allowed; any other method would mean that
  // something was sent.
  expect(server.steering.requests.every(({ method }) => method === 'GET')).toBe(true);
});
