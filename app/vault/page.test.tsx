import { act, screen, waitFor, within } from '@testing-library/react';
import { useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { decryptField } from '#core/lib/vault/vaultCrypto.ts';
import type { BrowserVaultItem, VaultAccessRequest } from '#core/records/vault.ts';
import * as services from '#core/services/vault.ts';
import { CHECKING, type Vault, VaultContext } from '#core/vault/useVault.ts';
import { address, renderInApp } from '#testing/renderInApp.tsx';
import VaultPage from './page.tsx';

// Vitest lifts these calls above the imports, so the page itself gets the mocked services. Their
// functions return undefined until a test or `beforeEach` gives them an answer.
vi.mock('#core/services/vault.ts');
// Draws nothing in place of this section, so the headings and buttons found below belong to the
// rest of the page.
vi.mock('./items/FirstClassItemsSection.tsx', () => ({ FirstClassItemsSection: () => null }));
const server = vi.mocked(services);
/**
 * The real function, taken past the mock: which refusals shut a person out is to be judged as in
 * the app.
 */
const { needsVaultAccess } = await vi.importActual<typeof services>('#core/services/vault.ts');
// Sealed by this test: "(Hosting)" holds "Hosting".
vi.mock('#core/lib/vault/vaultCrypto.ts', () => ({
  decryptField: vi.fn((sealed: string | undefined, _key: string, iv: string | undefined) => {
    // A field that is absent is null and no failure, so the label of such an item can fall back
    // without an error.
    if (!sealed || !iv) return null;
    // Stands for a field that does not open, such as "broken" below. `textOf` catches the error
    // and makes it null.
    if (!sealed.startsWith('(')) throw new Error('Decryption failed');
    return sealed.slice(1, -1);
  }),
}));

/**
 * The URL carries a direction mark, U+202E, before "login". The page has to drop it from both text
 * and link.
 */
const hosting: BrowserVaultItem = {
  id: 1,
  resource_id: 7,
  vault_id: 'p1',
  encrypted_vault_key: 'key 1',
  project_name: 'Trail finder',
  resource_name: 'Staging site',
  is_personal: false,
  encrypted_label: '(Hosting)',
  label_iv: 'iv',
  encrypted_username: '(studio@northlight.example)',
  username_iv: 'iv',
  encrypted_password: '(Cairn-47)',
  password_iv: 'iv',
  encrypted_url: '(https://host.example/\u202Elogin)',
  url_iv: 'iv',
};
/**
 * Asks for the vault that holds `hosting`. Her user id, 9, is the first one that `members` gives
 * out.
 */
const june: VaultAccessRequest = {
  id: 6,
  vault_id: 'p1',
  requester_user_id: 9,
  requester_name: 'June Ramos',
  requester_email: 'june@demo.test',
  project_name: 'Trail finder',
};

/**
 * Numbers the items from 1 by their place, unless the fields bring an id. The rows stand in the
 * answer twice, and the loading of logins reads the outer `items`.
 */
const listed = (...items: Partial<BrowserVaultItem>[]) => {
  const rows = items.map((fields, at) => ({ ...hosting, id: at + 1, ...fields }));
  return { success: true, data: { items: rows }, items: rows } as const;
};

beforeEach(() => {
  // Has to come first, as it also clears the answers that mocks were given. The lines after it set
  // the defaults anew.
  vi.resetAllMocks();
  // Keeps expected warnings, such as those of a failed load, out of the output.
  vi.spyOn(console, 'warn').mockReturnValue();
  server.needsVaultAccess.mockImplementation(needsVaultAccess);
  server.getBrowserVaultItems.mockResolvedValue(listed({}));
  server.getVaultAccessRequests.mockResolvedValue({ success: true, data: [june] });
});

/**
 * A vault that has been checked and set up but not opened. The other states are written as
 * differences from it.
 */
const LOCKED = { loading: false, statusUnknown: false, isInitialized: true, isUnlocked: false };
const OPEN = { ...LOCKED, isUnlocked: true };

/** Draws the page; `change` is what the vault does next. */
function open(
  first: Partial<Vault>,
  { path = '/vault', vault_enabled }: { path?: string; vault_enabled?: boolean } = {},
) {
  // Set whenever `Provider` is drawn, so it can be called only after `renderInApp`. The actions
  // reach it through their closures.
  let change!: (next: Partial<Vault>) => void;
  const actions = {
    lockVault: vi.fn(() => change(LOCKED)),
    checkVaultStatus: vi.fn(async () => change(LOCKED)),
    getProjectVaultKey: vi.fn(async (_: string, wrapped: string | null | undefined) => {
      // Rejects as for a key that cannot be opened: the item is left out of the list and counted
      // as not decrypted.
      if (!wrapped) throw new Error('Vault key is not wrapped (needs re-wrap)');
      return `opened ${wrapped}`;
    }),
    wrapVaultKeyFor: vi.fn((key: string, publicKey: string) => `${key} for ${publicKey}`),
    forgetProjectKey: vi.fn(() => true),
  };
  function Provider() {
    const [vault, setVault] = useState(first);
    // Merges into the present state, so a test names only what changes.
    change = (next) => setVault((now) => ({ ...now, ...next }));
    // `vault` is spread last, so a test could also replace one of the actions. The cast is needed
    // because only the members given here exist.
    return (
      <VaultContext value={{ ...actions, ...vault } as unknown as Vault}>
        <VaultPage />
      </VaultContext>
    );
  }
  const app = renderInApp(<Provider />, { path, state: { companySettings: { vault_enabled } } });
  // This `change` is wrapped in `act`, so React has drawn the new state by the time it has been
  // awaited.
  return { ...app, ...actions, change: (next: Partial<Vault>) => act(async () => change(next)) };
}

/**
 * Queries rather than gets, so a page without such headings gives an empty list instead of an
 * error. Groups appear with their count, as in "Trail finder (1)".
 */
const states = () => screen.queryAllByRole('heading', { level: 2 }).map(({ textContent }) => textContent);

test.each<[name: string, vault: Partial<Vault>, heading: string, button?: string]>([
  [
    'the server is silent',
    { ...LOCKED, isInitialized: false, statusUnknown: true },
    "Couldn't check your vault",
    'Try again',
  ],
  ['somebody is new', { ...LOCKED, isInitialized: false }, 'Set up your master password', 'Initialize Vault'],
  ['it is locked', LOCKED, 'Vault Locked', 'Unlock Vault'],
])('the page says that %s, and what to do', async (_, vault, heading, button) => {
  const { user, checkVaultStatus } = open(vault);
  expect(states()).toEqual([heading]);
  await user.click(screen.getByRole('button', { name: button }));
  // Trying again asks for the status, and the mock answers with a locked vault. The other buttons
  // open a dialog that bears the button's own name.
  if (button === 'Try again') {
    expect(checkVaultStatus).toHaveBeenCalled();
    expect(states()).toEqual(['Vault Locked']);
  } else screen.getByRole('dialog', { name: button });
  // No items are requested as long as the vault is not open.
  expect(server.getBrowserVaultItems).not.toHaveBeenCalled();
});

// The vault is open here, so it is the company's setting alone that hides it.
test('a company without the vault sees nothing of it', () => {
  open(OPEN, { vault_enabled: false });
  expect(states()).toEqual(['Vault Not Available']);
  expect(screen.queryByRole('button')).toBeNull();
  expect(server.getBrowserVaultItems).not.toHaveBeenCalled();
});

test('until the vault has been checked nothing is claimed, and a dialog at work stays', async () => {
  const { change, user } = open(CHECKING);
  // The title "Vault" and the words "Lock Vault" run together; no text about the state of the
  // vault stands beside them yet.
  expect(document.querySelector('main')!.textContent).toBe('VaultLock Vault');
  await change(LOCKED);
  await user.click(screen.getByRole('button', { name: 'Unlock Vault' }));
  // Loading begins while the dialog is at work. If the page went back to its unchecked look here,
  // the dialog would be lost with what was typed into it.
  await change({ loading: true });
  screen.getByRole('dialog', { name: 'Unlock Vault' });
  await change({ ...OPEN, loading: false });
  await screen.findByText('Hosting');
  await change(LOCKED);
  // The dialog was for the unlocking that is done, so the next lock must not bring it back.
  expect(screen.queryByRole('dialog')).toBeNull();
});

test.each([
  [LOCKED, 'Unlock Vault'],
  [{ ...LOCKED, isInitialized: false }, 'Initialize Vault'],
  [OPEN, undefined],
])('whoever comes from the setup goes on at once, one time', async (vault, dialog) => {
  const { change, user } = open(CHECKING, { path: '/vault?from=setup&task_id=t1' });
  // While the state is unknown, the address keeps its mark and no dialog opens, as it is not clear
  // yet which one is due.
  expect([address(), screen.queryByRole('dialog')]).toEqual(['/vault?from=setup&task_id=t1', null]);
  await change(vault);
  // Only `from` is taken out of the address; the other parameters stay.
  expect(address()).toBe('/vault?task_id=t1');
  if (!dialog) return expect(screen.queryByRole('dialog')).toBeNull();
  await user.click(within(screen.getByRole('dialog', { name: dialog })).getByRole('button', { name: 'Cancel' }));
  // Cancelling is final, since the mark that opened the dialog is gone.
  expect(screen.queryByRole('dialog')).toBeNull();
});

// Four items cover the fallbacks: one opens fully; one has a broken label and takes the plain
// "Mail"; one has an object for a label and becomes "Untitled"; the last has no key and is only
// counted. That is why "Trail finder" shows 1, not 2, and a missing project name reads "Unknown
// Project".
test('logins are listed by project, found, opened and read', async () => {
  const other = { vault_id: 'p2', project_name: null };
  const odd = { label: { a: 'colleague may store anything' } as unknown as string };
  server.getBrowserVaultItems.mockResolvedValue(
    listed(
      {},
      { ...other, encrypted_label: 'broken', label: 'Mail', url: 'mailto:a@b.example', is_personal: true },
      { ...other, encrypted_label: null, encrypted_username: 'broken', url: 'javascript:alert(1)', ...odd },
      { encrypted_vault_key: null },
    ),
  );
  const { user } = open(OPEN);
  await screen.findByText('1 vault item could not be decrypted');
  expect(states()).toEqual(['Pending Access Requests (1)', 'Trail finder (1)', 'Unknown Project (2)']);
  expect(document.body.textContent).not.toContain('Cairn-47');

  await user.click(screen.getByRole('button', { name: 'Hosting' }));
  // One entry for each field of the opened cards. It is a function because the lines change when
  // the password is shown.
  const values = () => [...document.querySelectorAll('dl > div')].map((line) => line.textContent);
  expect(values()).toEqual([
    'Usernamestudio@northlight.example',
    expect.stringMatching(/^Password•{12}/),
    'URLhttps://host.example/login ',
    'ResourceStaging site',
  ]);
  const link = screen.getByRole('link');
  expect([link.getAttribute('href'), link.getAttribute('rel')]).toEqual([
    'https://host.example/login',
    'noopener noreferrer',
  ]);
  await user.click(screen.getByRole('button', { name: 'Show password' }));
  expect(values()[1]).toBe('PasswordCairn-47');
  await user.click(screen.getByRole('button', { name: 'Hosting' }));

  // The badge is inside the button, so "Personal" is part of its accessible name.
  for (const name of ['Mail Personal', 'Untitled']) await user.click(screen.getByRole('button', { name }));
  expect(screen.getByText('mailto:a@b.example').closest('a')).toBeNull();
  expect(screen.getByText('javascript:alert(1)').closest('a')).toBeNull();

  // Forgets the calls made while loading, so that the last line of this test speaks of the search
  // alone: it works on items that are already opened.
  vi.mocked(decryptField).mockClear();
  const search = screen.getByPlaceholderText('Search vault items...');
  await user.type(search, 'TRAIL');
  expect(states().slice(1)).toEqual(['Trail finder (1)']);
  // Collapses the group for the search "TRAIL" only.
  await user.click(screen.getByRole('button', { name: 'Trail finder (1)' }));
  expect(screen.queryByText('Hosting')).toBeNull();
  // Leaves "TRAI ", which is trimmed to "TRAI". The flag of the collapsed group was made with
  // "TRAIL", so the group is open again.
  await user.type(search, '{Backspace} '); // another search, and blanks at its end
  screen.getByText('Hosting');
  await user.type(search, '?');
  screen.getByText('No vault items match your search.');
  expect(decryptField).not.toHaveBeenCalled();
});

test('nothing moves the logins while somebody points at them', async () => {
  let answer!: (list: Awaited<ReturnType<typeof services.getVaultAccessRequests>>) => void;
  // Holds back only the first answer; the next call gets the default with June's request.
  server.getVaultAccessRequests.mockReturnValueOnce(new Promise((resolve) => void (answer = resolve)));
  const { user, store } = open(OPEN);
  const login = await screen.findByText('Hosting');
  // The login is drawn but hidden until the requests are known, since their section would
  // otherwise push it down.
  expect(login.closest('[hidden]')).not.toBeNull();
  await act(async () => answer({ success: true, data: [] }));
  expect(login.closest('[hidden]')).toBeNull();

  await user.hover(login);
  // Announces a new request. The list is fetched a second time at once, but June is not shown
  // while the pointer rests on a login.
  await act(async () => store.setItem('newVaultRequest', { timestamp: 1 }));
  expect(server.getVaultAccessRequests).toHaveBeenCalledTimes(2);
  expect(screen.queryByText('June Ramos')).toBeNull();
  // Moving the pointer away from the logins lets the held request appear.
  await user.hover(screen.getByRole('heading', { level: 1 }));
  screen.getByText('June Ramos');
});

test('a lock takes away all that was opened, and what was still on its way', async () => {
  const { change, user } = open(OPEN);
  await user.click(await screen.findByRole('button', { name: 'Hosting' }));
  await user.type(screen.getByPlaceholderText('Search vault items...'), 'host');
  await user.click(screen.getByRole('button', { name: 'Lock Vault' }));
  expect(states()).toEqual(['Vault Locked']);

  let answer!: (items: ReturnType<typeof listed>) => void;
  // This load is still running when the vault is locked again. Its answer holds an item without a
  // key, which would bring up a warning if the load were not aborted by then.
  server.getBrowserVaultItems.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  await change(OPEN);
  await change(LOCKED);
  await act(async () => answer(listed({ encrypted_vault_key: null })));
  expect(states()).toEqual(['Vault Locked']);
  expect(screen.queryByText(/could not be decrypted/)).toBeNull();
});

test('a failed load claims nothing, and one that is refused keeps nothing', async () => {
  // Fails once only, so trying again gets the default login.
  server.getBrowserVaultItems.mockResolvedValueOnce({ success: false, error: 'Network error' });
  const { user } = open(OPEN);
  const notice = await screen.findByText('Failed to load vault items');
  // A failed load must not be passed off as an empty vault.
  expect(screen.queryByText('No vault items found.')).toBeNull();
  await user.click(within(notice.parentElement!).getByRole('button', { name: 'Try again' }));
  await screen.findByText('Hosting');

  server.getBrowserVaultItems.mockResolvedValue({ success: false, error: 'Access denied.', status: 403 });
  // The page looks again when somebody returns after a time away. The fake clock makes that 31
  // seconds, and `shouldAdvanceTime` lets it also run on by itself.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  window.dispatchEvent(new Event('blur'));
  vi.advanceTimersByTime(31_000);
  window.dispatchEvent(new Event('focus'));
  vi.useRealTimers();
  // A 403 is turned into a success without items, which replaces the old list. Other failures are
  // passed on as they are.
  await screen.findByText('Failed to load vault items');
  expect(screen.queryByText('Hosting')).toBeNull();
});

const vaults = (...rows: { id: string; encrypted_vault_key: string | null }[]) => ({
  success: true as const,
  data: rows.map((row) => ({
    project_id: row.id,
    project_name: '',
    has_access: true,
    is_owned_by_my_company: true,
    ...row,
  })),
});
/**
 * Ids count up from 9, so the first key is June's, and null stands for a member without one. With
 * no arguments nobody is a member.
 */
const members = (...public_keys: (string | null)[]) => {
  const rows = public_keys.map((public_key, at) => ({ user_id: 9 + at, public_key, has_access: false }));
  return { success: true as const, data: { members: rows }, members: rows };
};
const DONE = { success: true, data: {} } as const;

// Follows the key on its way: "key 1" is opened to "opened key 1" and then wrapped with the public
// key "June". Sam's key is there to show that the requester's is picked by id.
test('a granted request gives the requester a key of their own', async () => {
  server.getProjectVaults.mockResolvedValue(vaults({ id: 'p1', encrypted_vault_key: 'key 1' }));
  server.getVaultMembers.mockResolvedValue(members('June', 'Sam'));
  server.grantVaultAccess.mockResolvedValue(DONE);
  let answered!: (answer: typeof DONE) => void;
  // Keeps the grant unfinished, so the next two clicks fall into it. Neither a second grant nor a
  // denial may be sent, which the exact counts below confirm.
  server.answerVaultRequest.mockReturnValue(new Promise((resolve) => (answered = resolve)));
  const { user, store } = open(OPEN);
  await user.click(await screen.findByRole('button', { name: 'Grant' }));
  await user.click(screen.getByRole('button', { name: 'Granting...' }));
  await user.click(screen.getByRole('button', { name: 'Deny' }));
  await act(async () => answered(DONE));
  await screen.findByText('Access granted to June Ramos');
  expect(server.grantVaultAccess).toHaveBeenCalledExactlyOnceWith('p1', 9, 'opened key 1 for June');
  expect(server.answerVaultRequest).toHaveBeenCalledExactlyOnceWith(6, 'approved');
  expect(states()).toEqual(['Trail finder (1)']);

  server.getVaultAccessRequests.mockResolvedValue({ success: true, data: [{ ...june, id: 8 }] });
  act(() => store.setItem('newVaultRequest', { timestamp: 1 }));
  // After a failed denial the request has to stay, or there would be no button for the second try.
  server.answerVaultRequest.mockResolvedValue({ success: false, error: 'Network error' });
  await user.click(await screen.findByRole('button', { name: 'Deny' }));
  await screen.findByText('Failed to deny request');
  server.answerVaultRequest.mockResolvedValue(DONE);
  await user.click(screen.getByRole('button', { name: 'Deny' }));
  await screen.findByText('Request from June Ramos denied');
  expect(server.answerVaultRequest).toHaveBeenLastCalledWith(8, 'denied');
  await waitFor(() => expect(states()).toEqual(['Trail finder (1)']));
});

const REFUSED = { success: false, error: 'Access denied.', status: 403 } as const;

// `isShutOut` tells whether the failure means that the vault is closed to the person who grants.
// Then the project's key is forgotten and its logins leave the page; in the other cases both are
// kept.
test.each<[why: string, prepare: () => unknown, told: string, isShutOut: boolean]>([
  [
    'the vault is no longer open to them',
    () => server.getProjectVaults.mockResolvedValue(vaults({ id: 'p1', encrypted_vault_key: null })),
    'Could not find vault key',
    true,
  ],
  [
    'the requester has no public key',
    () => server.getVaultMembers.mockResolvedValue(members(null)),
    'Failed to grant access',
    false,
  ],
  [
    'the requester has left',
    () => server.getVaultMembers.mockResolvedValue(members()),
    'Failed to grant access',
    false,
  ],
  ['the server refuses', () => server.grantVaultAccess.mockResolvedValue(REFUSED), 'Access denied.', true],
  [
    'the server is gone',
    () => server.grantVaultAccess.mockResolvedValue({ success: false, error: 'Network error' }),
    'Failed to grant access',
    false,
  ],
])('a request stays when %s', async (_, prepare, told, isShutOut) => {
  server.getProjectVaults.mockResolvedValue(vaults({ id: 'p1', encrypted_vault_key: 'key 1' }));
  server.getVaultMembers.mockResolvedValue(members('June'));
  server.answerVaultRequest.mockResolvedValue(DONE);
  // Runs after the answers with which a grant would succeed, so each case spoils just one step.
  prepare();
  const { user, forgetProjectKey } = open(OPEN);
  // Waits for the login first, so that the empty list further down shows that it was taken away
  // and not merely late.
  await screen.findByText('Hosting');
  await user.click(await screen.findByRole('button', { name: 'Grant' }));
  await screen.findByText(told);
  await screen.findByRole('button', { name: 'Grant' });
  if (isShutOut) await screen.findByText('No vault items found.');
  expect(forgetProjectKey.mock.calls).toEqual(isShutOut ? [['p1']] : []);
  // A request is marked as approved only after the key has been handed over. In the other order,
  // June could be told yes and still have no key.
  expect(server.answerVaultRequest).not.toHaveBeenCalled();
});
