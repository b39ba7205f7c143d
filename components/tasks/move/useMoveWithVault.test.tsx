// @vitest-environment node
import { act } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { decryptPrivateKey, encryptField, unwrapVaultKey } from '#core/lib/vault/vaultCrypto.ts';
import { getTaskQuick } from '#core/services/tasks.ts';
import { startSession } from '#core/session/session.ts';
import { type UnsentText, unsentTexts } from '#core/session/unsentTexts.ts';
import { type Vault, VaultContext } from '#core/vault/useVault.ts';
import { NO_VAULT } from '#core/vault/vaultOnDemand.ts';
import { projectId, taskId } from '#sandbox/demoIds.ts';
import { type Sandbox, startSandbox } from '#sandbox/startSandbox.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { openEntries } from '../../vault/entries/openEntries.ts';
import { saveLeftEntries } from './followingEntries.ts';
import { useMoveTasks } from './useMoveTasks.ts';
import { useMoveWithVault } from './useMoveWithVault.ts';

// An imitated page around the platform's own fetch and bytes.
const { settings, notices, undos } = await vi.hoisted(async () => {
  // Hoisted code runs before the imports of this file, so modules that look for a window while
  // loading find one.
  const { Window } = await import('happy-dom');
  const { populateGlobal } = await import('vitest/runtime');
  // The platform's own globals are saved, overwritten by the imitated window and then put back,
  // which leaves its fetch and byte arrays in use. Event and EventTarget are left out of the
  // saving, so they stay those of the window whose events they serve.
  const { Event: _event, EventTarget: _target, ...own } = Object.getOwnPropertyDescriptors(globalThis);
  populateGlobal(globalThis, new Window({ url: 'http://localhost/' }), { bindFunctions: true });
  Object.defineProperties(globalThis, own);
  // The mocks below and the tests share these very objects, so they are changed in place and never
  // replaced.
  return { settings: { API_BASE: '' }, notices: [] as (() => void)[], undos: [] as (() => Promise<void>)[] };
});
vi.mock('#core/settings.ts', () => ({ settings }));
vi.mock('#core/errors/alerts.ts', () => ({ sendApiErrorAlert: vi.fn() }));
// Instead of showing anything, the toasts hand over their callbacks: a test can count the notices,
// and run an undo as a click would.
vi.mock('#ui/toasts/toasts.ts', () => ({
  toastNotification: (_title: string, _body: string, tryAgain: () => void) => void notices.push(tryAgain),
  toastUndoable: (_text: string, undo: () => Promise<void>) => void undos.push(undo),
}));

const REPORT = taskId(20);
const MOVE = 'POST tasks/<id>/move-with-vault';

let server: Sandbox;
// A server of its own for each test, since the tests overwrite its records and steer its answers.
beforeEach(async () => {
  server = await startSandbox();
  settings.API_BASE = server.url;
  notices.length = 0;
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => server.close());

/** What somebody can open of the report's file, which the project has. */
async function openAs(user_id: number, project: number) {
  // Goes the way of a real reader: the password opens the private key, that unwraps the project's
  // key, and that opens the lists. So it shows what this person can read, not merely what the
  // server has. Without a row for the file in that project both lists are empty.
  const { vaultUsers, vaultKeys, resourceVaults } = server.records;
  const own = vaultUsers.find((row) => row.user_id === user_id)!;
  const privateKey = await decryptPrivateKey(own.encrypted_private_key, 'demo-Pass1', own.salt);
  const wrapped = vaultKeys.find((row) => row.user_id === user_id && row.project_id === projectId(project))!;
  const kept = resourceVaults.find((row) => row.resource_id === 11 && row.project_id === projectId(project));
  const lists = { login: kept?.vault_logins ?? [], note: kept?.vault_notes ?? [] };
  const key = unwrapVaultKey(wrapped.encrypted_vault_key, privateKey);
  const { logins, notes, unopened } = openEntries({ shared: lists }, key);
  // `stored` is blanked so that entries read before and after a move compare by their other
  // fields.
  return { privateKey, unopened, entries: [...logins, ...notes].map((entry) => ({ ...entry, stored: undefined })) };
}

async function signIn(user_id: number) {
  const headers = { 'content-type': 'application/json' };
  const body = JSON.stringify({ email: `user${user_id}@demo.test`, password: 'demo-Pass1' });
  // Signs in at the sandbox itself, so that later requests count as this person's. startSession
  // then also makes this the current sender that saveEntries compares with.
  const signedIn = await fetch(`${server.url}/api/login`, { method: 'POST', headers, body });
  const userData = sampleUserData({ user_id, ...(await signedIn.json()) });
  startSession(userData);
  return userData;
}

/** Mara has the report of project 1 open. */
async function openReport<Hook>(vault: Partial<Vault>, useHook: () => Hook) {
  const userData = await signIn(1);
  const found = await getTaskQuick(REPORT);
  if (!found.success) throw new Error('No task');
  let hook!: Hook;
  // A hook runs only within a component, so this one draws nothing and passes the result out.
  // `hook` is set once renderInApp has rendered it.
  function Task() {
    hook = useHook();
    return null;
  }
  renderInApp(
    <VaultContext value={{ ...NO_VAULT, ...vault }}>
      <Task />
    </VaultContext>,
    { state: { userData, openTasks: [found.task] } },
  );
  return { task: found.task, hook };
}

async function move(vault: Partial<Vault>, project = 4) {
  const { task, hook } = await openReport(vault, useMoveWithVault);
  return act(() => hook.moveWithVault(task, projectId(project)));
}

/**
 * Unwraps keys for real, so a key that belongs to somebody else fails here as well.
 */
const unlockedWith = (privateKey: string): Partial<Vault> => ({
  isUnlocked: true,
  getProjectVaultKey: async (_id, wrapped) => unwrapVaultKey(wrapped, privateKey),
});

test('the people of the new project can open every login and note, though an answer was lost and the notes were refused once', async () => {
  const { privateKey, entries } = await openAs(1, 1);
  expect(entries).toMatchObject([{}, { content: 'Ask for Noor.' }]);
  // The move itself succeeds but its answer is lost, so moveLogins has to ask for the task to
  // learn that it arrived. The notes travel in a separate PUT, and its 503 leads to the one
  // notice.
  server.steering.loseAnswer(MOVE);
  server.steering.fail('PUT vault/resources/<id>/vault', 503);
  expect(await move(unlockedWith(privateKey))).toMatchObject({ success: true, hasLogins: true });
  await vi.waitFor(() => expect(notices).toHaveLength(1));
  // The login went with the move request and opens already; the note is still missing.
  expect((await openAs(2, 4)).entries).toEqual([entries[0]]);

  // Neither the page nor the person has to wait: the next sign-in finds them, and what is kept here is sealed.
  const [[place, kept]] = [...unsentTexts.now()] as [[string, UnsentText]];
  expect(kept.text).toBe('Encrypted notes of Accessibility checker');
  expect(JSON.stringify(kept)).not.toContain('Ask for Noor');
  await signIn(1);
  unsentTexts.keep(place, kept); // as the browser's storage does
  await saveLeftEntries();
  // With the second attempt the note has arrived too, and nothing is left waiting.
  expect(await openAs(2, 4)).toMatchObject({ entries, unopened: 0 });
  expect([...unsentTexts.now()]).toEqual([]);
});

test('undone, a move brings the logins back to the people of the former project, with tags and contracts', async () => {
  const { privateKey, entries } = await openAs(1, 1);
  const { records } = server;
  // The report together with its sub-tasks, as the server has them.
  const placed = () => records.tasks.filter(({ id, parent_task_id }) => [id, parent_task_id].includes(REPORT));
  // Report and part get different contracts, and only the report gets tags, so an undo that gave
  // both the same fields would show.
  const part = { ...records.tasks.find(({ id }) => id === taskId(4))!, parent_task_id: REPORT, project_contract_id: 2 };
  const report = { ...placed()[0]!, tag_ids: [1, 2], project_contract_id: 3 };
  records.tasks = [report, part];
  const { hook } = await openReport(unlockedWith(privateKey), () => useMoveTasks(false));
  await act(() => hook([REPORT], projectId(4)));
  const there = { project_id: projectId(4), tag_ids: [], project_contract_id: null };
  // The part was not selected, yet it changes project with the report and loses its contract.
  expect(placed()).toMatchObject([there, there]);

  await act(undos.pop()!);
  // Apart from `updated_at`, which the moves renew, both records must be back exactly.
  expect(placed()).toEqual([report, part].map((task) => ({ ...task, updated_at: expect.anything() })));
  // Notes follow in the background after moveLogins has returned, so their arrival has to be
  // waited for.
  await vi.waitFor(async () => expect(await openAs(1, 1)).toMatchObject({ entries, unopened: 0 }));
});

test("what Mara keeps for herself is not saved as Priya's, who signs in before it has followed the task", async () => {
  const { privateKey } = await openAs(1, 1);
  const { records, steering } = server;
  const ofReport = { resource_id: 11, resource_type: 'file', project_id: projectId(1) } as const;
  // Leaves a single personal entry and ties it to the report's file, so the move has something
  // personal to take along.
  records.personalEntries = records.personalEntries.slice(0, 1).map((row) => ({ ...row, ...ofReport }));
  const save = 'PUT vault/resources/<id>/vault';
  // Entries are saved one after another, the shared note first. Holding that request for 500 ms
  // leaves the personal entry unsent while the next person signs in.
  steering.delay(save, 500);
  await move(unlockedWith(privateKey));
  await vi.waitFor(() => expect(steering.received(save)).toHaveLength(1));
  await signIn(2);
  // The held request ends well under the first person's name; only then does the loop in
  // saveEntries come to its next check of the sender.
  await vi.waitFor(() => expect(steering.received(save)[0]).toMatchObject({ status: 200 }));
  // Time for a wrong request to show up, as the absence of one can't be waited for.
  await new Promise((done) => setTimeout(done, 200));
  expect(steering.requests.filter(({ userId, request }) => userId === 2 && request.includes('vault'))).toEqual([]);
  expect(records.personalEntries).toMatchObject([{ user_id: 1 }]);
});

// Each case gives the message, the target project and a function that prepares the vault, and the
// server's records where needed. An empty vault leaves NO_VAULT in force.
test.each<[string, string, number, (own: Awaited<ReturnType<typeof openAs>>) => Partial<Vault>]>([
  ['the vault is locked', 'Unlock your vault before moving a task with credentials.', 4, () => ({})],
  [
    'the new project has no key for the person',
    'Target project has no vault for you yet. Initialize it (or request access) first.',
    2,
    ({ privateKey }) => unlockedWith(privateKey),
  ],
  [
    'a login does not open',
    '"Old" of the file "Accessibility checker" can\'t be opened, so the task stays where it is.',
    4,
    ({ privateKey }) => {
      // Sealed with a key made up here, so the project's key can't open it. From
      // `encrypted_custom_fields` reencryptVaultItem derives `custom_fields_iv`, which shows that
      // values other than passwords are tried too.
      const { encrypted, iv } = encryptField('x', 'A'.repeat(43) + '=')!;
      const kept = server.records.resourceVaults.find((row) => row.resource_id === 11)!;
      const old = { id: 99, label: 'Old', encrypted_custom_fields: encrypted, custom_fields_iv: iv };
      // Added behind the logins that do open: one bad entry is enough to hold back the rest.
      server.records.resourceVaults = [{ ...kept, vault_logins: [...kept.vault_logins, old] }];
      return unlockedWith(privateKey);
    },
  ],
])('nothing moves when %s', async (_, message, project, prepare) => {
  const vault = prepare(await openAs(1, 1));
  expect(await move(vault, project)).toEqual(ownRefusal(message));
  // The refusal has to come before the move request, not as an answer to it.
  expect(server.steering.requests.some(({ request }) => request === MOVE)).toBe(false);
});
