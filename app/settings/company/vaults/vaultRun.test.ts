/*
 * Tests vaultRun against a faked server, key and cipher, but with the real session. One test takes
 * a run through each outcome that a vault can have, the other changes the person halfway. As begin
 * returns no promise, the tests wait until the shared state or the calls show how far the run is.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { ProjectVault } from '#core/records/vault.ts';
import { getProjectVaults, initializeVault } from '#core/services/vault.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { startSession } from '#core/session/session.ts';
import { ownPublicKey } from '#core/vault/ownPublicKey.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { vaultRun } from './vaultRun.ts';

vi.mock('#core/services/vault.ts', () => ({ getProjectVaults: vi.fn(), initializeVault: vi.fn() }));
vi.mock('#core/vault/ownPublicKey.ts', () => ({ ownPublicKey: vi.fn() }));

/**
 * vi.mock calls are moved above the rest of the module, so the counter that a factory uses is
 * hoisted with them.
 */
const keys = vi.hoisted(() => ({ made: 0 }));
vi.mock('#core/vault/vaultCipher.ts', () => ({
  vaultCipher: {
    generateVaultKey: () => `key ${(keys.made += 1)}`,
    wrapVaultKeyFor: (key: string, publicKey: string) => `${key} for ${publicKey}`,
  },
}));

const vault = (id: string, fields: Partial<ProjectVault> = {}): ProjectVault => ({
  id,
  project_id: id,
  project_name: `Project ${id}`,
  encrypted_vault_key: null,
  has_access: false,
  is_owned_by_my_company: true,
  ...fields,
});
const refusal = (status: number, error: string) => ({ success: false, status, error }) as const;

beforeEach(() => {
  // Also drops one-time answers that a test has left unused, so the defaults have to be set after
  // it.
  vi.resetAllMocks();
  clearPersonalState();
  startSession(sampleUserData({ user_id: 1, access_token: 'token' }));
  vi.mocked(ownPublicKey).mockReturnValue('me');
  vi.mocked(initializeVault).mockResolvedValue({ success: true, data: {} });
});

test('each vault of the company gets a key of its own that only the person can open, and is told apart', async () => {
  // b2 repeats the project of b, and c is not the company's own, so neither gets a result; a is
  // open already. The four queued answers go to b, d, e and f in turn, and g gets the default
  // success.
  const vaults = [
    vault('a', { has_access: true }),
    vault('b'),
    vault('b2', { project_id: 'b' }),
    vault('c', { is_owned_by_my_company: false }),
    vault('d'),
    vault('e'),
    vault('f'),
    vault('g'),
  ];
  vi.mocked(getProjectVaults).mockResolvedValue({ success: true, data: vaults });
  vi.mocked(initializeVault)
    .mockResolvedValueOnce({ success: true, data: {} })
    .mockResolvedValueOnce(refusal(403, 'No.'))
    .mockResolvedValueOnce(refusal(409, 'This vault was already initialized.'))
    .mockRejectedValueOnce(new Error('No entropy'));
  vaultRun.begin();
  vaultRun.begin(); // by a second press
  await vi.waitFor(() => expect(vaultRun.now()?.isOver).toBe(true));
  expect(vaultRun.now()!.results.map(({ project_id, kind, message }) => [project_id, kind, message])).toEqual([
    ['a', 'already_initialized', 'You already have access'],
    ['b', 'success', 'Successfully initialized'],
    ['d', 'failed', 'You need to be added to this project first'],
    ['e', 'needs_access', 'Another team member has access - request them to share'],
    ['f', 'failed', 'No entropy'],
    ['g', 'success', 'Successfully initialized'],
  ]);
  // The counter goes on from test to test, so "key 1" to "key 5" hold only while no earlier test
  // makes keys. f has used up the fourth although its request was rejected.
  expect(vi.mocked(initializeVault).mock.calls).toEqual(
    ['b', 'd', 'e', 'f', 'g'].map((id, at) => [id, `key ${at + 1} for me`]),
  );
});

test('who signs out ends the run: nothing is sealed for the next person, or sent in their name', async () => {
  vi.mocked(getProjectVaults).mockResolvedValue({ success: true, data: [vault('a'), vault('b')] });
  // Keeps the first request open until answer() is called, so that the session can change while it
  // is under way.
  let answer = () => {};
  vi.mocked(initializeVault).mockReturnValueOnce(
    new Promise((resolve) => void (answer = () => resolve({ success: true, data: {} }))),
  );
  vaultRun.begin();
  await vi.waitFor(() => expect(initializeVault).toHaveBeenCalledOnce());
  startSession(sampleUserData({ user_id: 2, access_token: 'other' }));
  answer();
  // The timer fires after the pending promise steps. Without this wait the checks would pass
  // before the old run had a chance to go on to the second vault.
  await new Promise((done) => setTimeout(done));
  expect(vaultRun.now()).toBeUndefined();
  expect(initializeVault).toHaveBeenCalledOnce();
});
