/*
 * Moves one demo task between projects, with a fresh sandbox for each test, and checks the vault
 * of its file 11 and the project that the task ends up in. One test goes there and back; the
 * others expect a refusal that leaves the task where it was.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { StoredEntry } from '#core/records/vault.ts';
import { projectId, taskId } from '../../demoIds.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox()));
afterEach(() => server.close());

interface Kept {
  readonly vault_logins: readonly StoredEntry[];
  readonly vault_notes: readonly StoredEntry[];
}
const kept = (ask: Ask) => ask<Kept>('GET vault/resources/11/vault', { resource_type: 'file' });
/**
 * A single entry, since the route compares the number of logins sent with the number stored. It
 * does not look at what is in them.
 */
const sealedAnew = { id: 8, encrypted_password: 'anew' };
const move = (ask: Ask, project: number, vault_logins?: readonly StoredEntry[]) =>
  ask(`POST tasks/${taskId(20)}/move-with-vault`, {
    new_project_id: projectId(project),
    vault_updates: vault_logins ? [{ file_id: 11, vault_logins }] : [],
  });
const projectNow = () => server.records.tasks.find(({ id }) => id === taskId(20))!.project_id;

it('moves a task with the logins of its files, which come sealed anew', async () => {
  const mara = await signIn(server, 1);
  const { vault_notes } = await kept(mara);
  expect(await mara(`PUT tasks/${taskId(20)}`, { project_id: projectId(4) })).toMatchObject({ http: 422 });
  expect(await move(mara, 4, [sealedAnew])).toMatchObject({ success: true });
  expect(projectNow()).toBe(projectId(4));
  // The notes are empty because sealed ones do not travel with the file.
  expect(await kept(mara)).toMatchObject({ vault_logins: [sealedAnew], vault_notes: [] });
  // Its sealed notes were for the former project, which still has them when the task comes back.
  await move(mara, 1, [sealedAnew]);
  expect(await kept(mara)).toMatchObject({ vault_notes });
});

// Each row gives the user, the number of the target project, the logins sent and the expected
// status. Without logins the route counts 0 against 1 stored and answers 409.
it.each([
  ['without its logins', 1, 4, undefined, 409],
  ['to a project whose vault the person cannot open', 1, 2, [sealedAnew], 403],
  ['by somebody without a key', 4, 4, [sealedAnew], 403],
])('refuses to move it %s', async (_, user, project, logins, http) => {
  expect(await move(await signIn(server, user), project, logins)).toMatchObject({ http });
  expect(projectNow()).toBe(projectId(1));
});
