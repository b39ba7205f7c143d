/*
 * Renders the whole section over mocked server calls and a hand-made vault context, so the hooks
 * and findProjectAccess in between run for real. The entries panel is replaced by a button that
 * names the key it got and reports a refusal when clicked. Most checks read the text of the
 * region. One mounted section can be moved to another vault state, file or project through change,
 * which is how the later tests follow what is kept and what is dropped.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ProjectVault } from '#core/records/vault.ts';
import { getMyVaultRequest, getProjectVaults, getSharedEntries, requestVaultAccess } from '#core/services/vault.ts';
import { type Vault, VaultContext } from '#core/vault/useVault.ts';
import { NO_VAULT } from '#core/vault/vaultOnDemand.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import type { ResourceVaultPanelProps } from '../panel/ResourceVaultPanel.tsx';
import VaultSection from './VaultSection.tsx';

// The rest of the module stays real, needsVaultAccess among it, which the entry count uses to
// recognise a refusal.
vi.mock('#core/services/vault.ts', async (load) => ({
  ...(await load<object>()),
  getMyVaultRequest: vi.fn(),
  getProjectVaults: vi.fn(),
  getSharedEntries: vi.fn(),
  requestVaultAccess: vi.fn(),
}));
vi.mock('../panel/ResourceVaultPanel.tsx', () => ({
  // It never calls onCount, so the number on show remains that of the shared entries.
  ResourceVaultPanel: ({ vaultKey, onRefused }: ResourceVaultPanelProps) => (
    <button type="button" onClick={onRefused}>
      Entries under {vaultKey ?? 'no key'}
    </button>
  ),
}));

/**
 * The fields stand at the top level as well as under data, because the code reads request.status
 * and answer.vault_logins directly.
 */
const answer = <Fields extends object>(fields: Fields) => ({ success: true, data: fields, ...fields }) as const;
const refusal = (status: number) => ({ success: false, status, error: 'Not now.' }) as const;
const vaults = (...data: ProjectVault[]) => ({ success: true, data }) as const;
/**
 * The section is given '7' as a string, so this entry is found only if ids are compared across
 * number and string.
 */
const open: ProjectVault = {
  id: '7',
  project_id: 7 as unknown as string, // some servers answer so
  project_name: 'Trail finder',
  encrypted_vault_key: 'sealed 7',
  has_access: true,
  is_owned_by_my_company: true,
};
/**
 * Without a key the search goes on to the person's own request.
 */
const closed = { ...open, has_access: false, encrypted_vault_key: null };
/**
 * Listed, yet it has to count as no vault at all.
 */
const missing = { ...closed, vault_uninitialized: true };

const forgetProjectKey = vi.fn<Vault['forgetProjectKey']>();
const unlocked: Partial<Vault> = {
  statusUnknown: false,
  isInitialized: true,
  isUnlocked: true,
  // Turns "sealed 7" into "key 7", so the panel's text tells which sealed key was opened.
  getProjectVaultKey: async (_, sealed) => sealed!.replace('sealed', 'key'),
  forgetProjectKey,
};

// The reset also drops answers queued by an earlier test, so the defaults have to be set after it:
// an open vault, no request, and 2 logins and 1 note, which make the "3 items" below.
beforeEach(() => {
  vi.resetAllMocks();
  vi.mocked(getProjectVaults).mockResolvedValue(vaults(open));
  vi.mocked(getMyVaultRequest).mockResolvedValue(answer({ status: 'none' }));
  vi.mocked(getSharedEntries).mockResolvedValue(
    answer({ vault_logins: [{}, {}], vault_notes: [{}], has_vault_data: true }),
  );
});

function show(vault: Partial<Vault> = unlocked, role: 'user' | 'guest_user' = 'user') {
  // Rerenders keep the hooks' state, since the same components stay in place; only the props and
  // the context change.
  const section = (its: Partial<Vault>, id = 1, projectId = '7') => (
    <VaultContext value={{ ...NO_VAULT, ...its }}>
      <VaultSection projectId={projectId} id={id} type="file" isExpanded onToggle={() => {}} />
    </VaultContext>
  );
  const userData = sampleUserData({ role });
  const { rerender, user } = renderInApp(section(vault), { state: { userData } });
  return { user, change: (...next: Parameters<typeof section>) => rerender(section(...next)) };
}

/**
 * textContent joins neighbouring elements without a space, hence "to accessInitialize Vault" in
 * the expected strings.
 */
const text = () => screen.getByRole('region', { name: 'Secure Vault' }).textContent;

const locked = { ...unlocked, isUnlocked: false };
/**
 * The error carries the sealed key, to see that it doesn't reach the console.
 */
const broken = { ...unlocked, getProjectVaultKey: () => Promise.reject(new Error('sealed 7')) };

// Each row gives the vault, the server's list, the note in the bar and the text of the body. The
// count appears in all of them, even when locked, because shared entries are counted without a
// key.
test.each([
  [
    'no master password',
    { statusUnknown: false },
    vaults(),
    ' (Not Initialized)',
    '3 vault items — Initialize Vault to accessInitialize Vault',
  ],
  ['an unknown status', {}, vaults(), '', "Couldn't check your vaultTry again"],
  ['a locked vault', locked, vaults(), ' (Locked)', '3 vault items — Unlock Vault to viewUnlock Vault'],
  ['a key', unlocked, vaults(open), '', 'Entries under key 7'],
  ['a key that does not open', broken, vaults(open), '', "Couldn't open the vault of this projectTry again"],
  ['a project without a vault', unlocked, vaults(), '', 'No vault configured for this projectSet up vault'],
  [
    'one that is listed all the same',
    unlocked,
    vaults(missing),
    '',
    'No vault configured for this projectSet up vault',
  ],
  ['a server in trouble', unlocked, refusal(401), '', "Couldn't open the vault of this projectTry again"],
])('says what to do with %s', async (_, vault, list, note, shown) => {
  // Keeps the console quiet and records the calls, which are searched for sealed keys at the end.
  const complain = vi.spyOn(console, 'error').mockReturnValue();
  vi.mocked(getProjectVaults).mockResolvedValue(list);
  show(vault);
  await waitFor(() => expect(text()).toBe(`Secure Vault${note}3 items${shown}`));
  expect(JSON.stringify(complain.mock.calls)).not.toContain('sealed');
});

// The whole text is compared, so a button to ask once more would make these fail.
test.each([
  ['pending', ' (Pending)', '3 vault itemsAccess Requested — waiting for approval'],
  ['denied', '', '3 vault itemsAccess request was denied'],
])('a request that is %s can only wait', async (status, note, shown) => {
  vi.mocked(getProjectVaults).mockResolvedValue(vaults(closed));
  vi.mocked(getMyVaultRequest).mockResolvedValue(answer({ status }));
  show();
  await waitFor(() => expect(text()).toBe(`Secure Vault${note}3 items${shown}`));
});

test('access is asked for, and once it is granted the next step opens the entries', async () => {
  vi.mocked(getProjectVaults).mockResolvedValue(vaults(closed));
  // The first attempt is refused, and the same button has to work for the second.
  vi.mocked(requestVaultAccess)
    .mockResolvedValueOnce(refusal(409))
    .mockResolvedValue(answer({ request_id: 1 }));
  const { user, change } = show();
  const button = await screen.findByRole('button', { name: 'Request Access' });
  expect(text()).toContain('Secure Vault (No Access)3 items3 vault items — You need access to view them');
  await user.click(button);
  await screen.findByText('Not now.');
  await user.click(button);
  await screen.findByText('Access request submitted');
  screen.getByText('Access Requested — waiting for approval');

  vi.mocked(getProjectVaults).mockResolvedValue(vaults(open));
  // Without a key, moving to another file asks for the list again and finds the grant. With the
  // key, the move to file 3 asks nothing, which leaves two calls in all.
  change(unlocked, 2);
  await screen.findByText('Entries under key 7');
  change(unlocked, 3);
  expect(getProjectVaults).toHaveBeenCalledTimes(2); // the key opens all files of the project
});

test('what was opened belongs to one project and one unlock', async () => {
  let answerFirst!: (list: ReturnType<typeof vaults>) => void;
  // Holds back the list for project 7 until project 8 is open; the late answer must not replace
  // what is shown.
  vi.mocked(getProjectVaults).mockReturnValueOnce(new Promise((resolve) => void (answerFirst = resolve)));
  const { change } = show();
  vi.mocked(getProjectVaults).mockResolvedValue(vaults({ ...open, project_id: '8', encrypted_vault_key: 'sealed 8' }));
  change(unlocked, 1, '8');
  await screen.findByText('Entries under key 8');
  await act(async () => answerFirst(vaults(open)));
  screen.getByText('Entries under key 8');

  // From here the list never arrives, so after the lock and unlock an old key could only come from
  // what was kept.
  vi.mocked(getProjectVaults).mockReturnValue(new Promise(() => {}));
  change(locked, 1, '8');
  screen.getByText('3 vault items — Unlock Vault to view');
  change(unlocked, 1, '8');
  screen.getByText('Checking vault access...');
  expect(screen.queryByText(/^Entries/)).toBeNull();
});

test('whoever is shut out of an open vault loses its key, and is told how they stand', async () => {
  const { user, change } = show();
  await user.click(await screen.findByText('Entries under key 7'));
  expect(forgetProjectKey).toHaveBeenCalledWith('7');
  // The server still lists the key; it is not asked for it without end.
  await user.click(await screen.findByText('Entries under key 7'));
  await screen.findByRole('button', { name: 'Request Access' });
  expect(getProjectVaults).toHaveBeenCalledTimes(2);

  change(unlocked, 2);
  await screen.findByText('Entries under key 7');
  vi.mocked(getProjectVaults).mockResolvedValue(vaults());
  // Now the refusal comes from the entry count and not from the panel. It drops the key too, and
  // the new, empty list decides what is shown.
  vi.mocked(getSharedEntries).mockResolvedValue({ ...refusal(403), data: { needs_access: true } as object });
  change(unlocked, 3);
  await screen.findByText('No vault configured for this project');
});

test('a guest is told so, and nothing is asked for them', () => {
  // Undefined picks the default, an unlocked vault, so it is the role alone that keeps the
  // requests from being made.
  show(undefined, 'guest_user');
  screen.getByText('Entries under no key');
  for (const request of [getProjectVaults, getSharedEntries]) expect(request).not.toHaveBeenCalled();
});
