import { act, screen, within } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Project } from '#core/records/project.ts';
import type { VaultItem } from '#core/records/vault.ts';
import * as services from '#core/services/vault.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { type Vault, VaultContext } from '#core/vault/useVault.ts';
import { NO_VAULT } from '#core/vault/vaultOnDemand.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { ME } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { FirstClassItemsSection } from './FirstClassItemsSection.tsx';

vi.mock('#core/services/vault.ts', async (original) => {
  const { needsVaultAccess, ...others } = await original<typeof services>();
  return { ...Object.fromEntries(Object.keys(others).map((name) => [name, vi.fn()])), needsVaultAccess };
});
const server = vi.mocked(services);

const PROJECTS = [sampleProject(), sampleProject({ id: 'p2', name: 'Shop care', acronym: 'SHO' })];
const NO_ANSWER = { success: false } as const;
const answer = <Fields extends object>(fields: Fields) => ({ success: true as const, data: fields, ...fields });

// Sealed by this test: the key, a number that never comes again, the content.
let sealed = 0;
const seal = (login: unknown, key: string) => ({
  encrypted_blob: `${key}|${sealed++}|${JSON.stringify(login)}`,
  blob_iv: 'iv',
});
function unseal(blob: string, _iv: string, key: string): unknown {
  const [sealedWith, , ...content] = blob.split('|');
  if (sealedWith !== key) throw new Error('Decryption failed');
  return JSON.parse(content.join('|'));
}
const item = (id: number, login: unknown, key = 'key of p1', owner?: number): VaultItem => ({
  id,
  ...(owner && { owner_company_user_id: owner }),
  ...seal(login, key),
});

/** What the server has. */
let stored: Record<Project['id'] | 'personal', readonly VaultItem[]>;
const contents = (place: string) =>
  stored[place]!.map(({ encrypted_blob }) =>
    unseal(encrypted_blob, 'iv', place === 'personal' ? 'mine' : `key of ${place}`),
  );

const MAP = { name: 'Map tiles', username: 'studio', password: 'Cairn-47', url: '', notes: '', pin: '1234' };

beforeEach(() => {
  vi.resetAllMocks();
  vi.spyOn(console, 'error').mockReturnValue();
  stored = {
    p1: [item(1, MAP, 'key of p1', ME)],
    p2: [],
    personal: [item(1, { name: 'Hut forum', password: 'Fjell-82' }, 'mine')],
  };
  server.getVaultItems.mockImplementation(async (id) => answer({ wrapped_key: `key of ${id}`, items: stored[id]! }));
  server.getPersonalVaultItems.mockImplementation(async () => answer({ items: stored.personal! }));
  server.getVaultMembers.mockResolvedValue(answer({ members: [] }));
  server.getMyVaultRequest.mockResolvedValue(answer({ status: 'none' }));
  server.createVaultItem.mockImplementation(async (id, login) => {
    stored[id] = [...stored[id]!, { id: 9, ...login }];
    return answer({});
  });
  server.updateVaultItem.mockImplementation(async (place, id, login) => {
    stored[place] = stored[place]!.map((row) => (row.id === id ? { ...row, ...login } : row));
    return answer({});
  });
});
afterEach(() => act(async () => clearPersonalState())); // closes the questions that are open

async function open(projects = PROJECTS) {
  const keys = new Map<string, string>();
  let readDraft: Parameters<Vault['keepDraft']>[1] = () => undefined;
  let draft: unknown;
  const vault = {
    ...NO_VAULT,
    isUnlocked: true,
    keepDraft(_place: string, read: typeof readDraft) {
      readDraft = read;
      return () => {};
    },
    openDraft: () => draft,
    encryptItemBlob: seal,
    decryptItemBlob: unseal,
    getPersonalKey: async () => 'mine',
    forgetProjectKey: vi.fn((id: string) => void keys.delete(id)),
    wrapVaultKeyFor(key: string, publicKey: string) {
      if (publicKey === 'damaged') throw new Error('bad public key size');
      return `${key} for ${publicKey}`;
    },
    getFirstClassVaultKey(id: string, wrapped: string | null | undefined) {
      const key = keys.get(id) ?? wrapped;
      if (!key) throw new Error('Vault key is not wrapped (needs re-wrap)');
      keys.set(id, key);
      return key;
    },
  };
  const onAccess = vi.fn();
  let change = (_isUnlocked: boolean) => {};
  function Page() {
    const [isUnlocked, setIsUnlocked] = useState(true);
    change = setIsUnlocked;
    return (
      <VaultContext value={{ ...vault, isUnlocked } as unknown as Vault}>
        <FirstClassItemsSection onAccess={onAccess} />
      </VaultContext>
    );
  }
  const { user } = renderInApp(<Page />, { state: { projects } });
  await act(async () => {});
  return {
    vault,
    onAccess,
    lock() {
      draft = structuredClone(readDraft()?.typed);
      return act(async () => change(false));
    },
    unlock: () => act(async () => change(true)),
    press: async (name: string) => user.click(await screen.findByRole('button', { name })),
    async type(label: string, text: string) {
      await user.clear(field(label));
      await user.type(field(label), text);
    },
    async choose(name: string) {
      await user.click(screen.getByRole('combobox', { name: /^Project/ }));
      await user.click(await screen.findByRole('option', { name: new RegExp(name) }));
    },
  };
}
const field = (label: string) => screen.getByLabelText<HTMLInputElement>(label);
const rows = (title: string) =>
  within(screen.getByRole('list', { name: title }))
    .getAllByRole('listitem')
    .map((row) => row.textContent);

test('shows what opens and says what does not; a lock takes all of it away', async () => {
  stored.p1 = [
    ...stored.p1!,
    item(2, { name: 'Sealed for others' }, 'key of p2'),
    item(3, { username: '王小明' }, 'key of p1', 1002),
    item(4, { name: ['no text'] }),
  ];
  const { press, lock } = await open();
  const unreadable = 'Could not decrypt (wrong key / needs re-wrap)';
  expect(rows('Shared items')).toEqual(['Map tilesstudio••••••••••Hidden', unreadable, 'Untitled王小明', unreadable]);
  // Nobody deletes what somebody else has added.
  expect(screen.getAllByRole('button', { name: /^Delete/ })).toHaveLength(2);
  await press('Delete: Map tiles');
  await lock();
  expect(document.body.textContent).toBe('');
});

test('an edited item keeps what this form does not know, and what a colleague changed meanwhile', async () => {
  const { press, type } = await open();
  await press('Edit: Map tiles');
  await type('Password', 'Heron-48');
  stored.p1 = [item(1, { ...MAP, notes: 'By Priya' })];
  await press('Update item');
  expect(screen.getByRole('alert').textContent).toMatch(/^Somebody else has changed this item/);
  expect(contents('p1')).toEqual([{ ...MAP, notes: 'By Priya' }]);

  server.updateVaultItem.mockImplementationOnce(async (place, id, login) => {
    stored[place] = [{ id, ...login }];
    return NO_ANSWER;
  });
  await press('Update item');
  expect(screen.getByRole('alert').textContent).toBe('Could not save item');
  await press('Update item');
  expect(contents('p1')).toEqual([{ ...MAP, notes: 'By Priya', password: 'Heron-48' }]);
  await screen.findByText('Item updated');
  expect(field('Password').value).toBe('');
});

test('a new item whose answer was lost is there once, as it was typed last', async () => {
  server.createVaultItem.mockImplementationOnce(async (place, login) => {
    stored[place] = [{ id: 5, ...login }];
    return NO_ANSWER;
  });
  server.deleteVaultItem.mockImplementation(async (place, id) => {
    stored[place] = stored[place]!.filter((row) => row.id !== id);
    return answer({});
  });
  const { press, type } = await open();
  await press('Add item');
  expect(screen.getByRole('alert').textContent).toBe('Enter at least a name, username or password');
  await type('Name / label', 'Weather');
  await press('Add item');
  expect([screen.getByRole('alert').textContent, field('Name / label').value]).toEqual([
    'Could not save item',
    'Weather',
  ]);
  await type('Username', 'north');
  await press('Add item');
  expect(contents('p1')).toMatchObject([{ name: 'Weather', username: 'north' }]);
});

test('an item that is being saved while the vault is locked is neither stored twice nor taken for a change by others', async () => {
  const { press, type, lock, unlock } = await open();
  const saveThroughLock = async (button: string, request: 'createVaultItem' | 'updateVaultItem') => {
    let save = () => {};
    const send = server[request].getMockImplementation() as (...sent: unknown[]) => Promise<never>;
    server[request].mockImplementationOnce(async (...sent: unknown[]) => {
      await new Promise<void>((resolve) => (save = resolve));
      return send(...sent);
    });
    await press(button);
    await lock();
    await unlock();
    await press(button);
    await act(async () => save());
    await vi.waitFor(() => expect(field('Name / label').value).toBe(''));
  };
  await type('Name / label', 'Weather');
  await saveThroughLock('Add item', 'createVaultItem');
  await press('Edit: Map tiles');
  await type('Password', 'Heron-48');
  await saveThroughLock('Update item', 'updateVaultItem');
  expect(contents('p1')).toMatchObject([{ name: 'Map tiles', password: 'Heron-48' }, { name: 'Weather' }]);
});

test('another project is opened once nothing typed is lost; what was begun stays with its own', async () => {
  const { press, type, choose } = await open();
  await type('Name / label', 'Weather');
  let save = () => {};
  const create = server.createVaultItem.getMockImplementation()!;
  server.createVaultItem.mockImplementationOnce(async (...sent) => {
    await new Promise<void>((resolve) => (save = resolve));
    return create(...sent);
  });
  await press('Add item');
  await choose('Shop care');
  await press('Keep editing');
  expect(field('Name / label').value).toBe('Weather');
  await choose('Shop care');
  await press('Discard changes');
  expect(field('Name / label').value).toBe('');
  await type('Name / label', 'Till');
  await act(async () => save());
  expect(contents('p1')).toMatchObject([{ name: 'Map tiles' }, { name: 'Weather' }]);
  expect(screen.getByRole('heading', { name: 'Shared items (0)' })).toBeDefined();
  expect(field('Name / label').value).toBe('Till');
});

test('who is shut out sees nothing more of the vault, and keeps what they typed', async () => {
  const { press, type, vault } = await open();
  await type('Name / label', 'Weather');
  server.createVaultItem.mockResolvedValue({ success: false, status: 403 });
  server.getVaultItems.mockResolvedValue(answer({ needs_access: true, items: [] }));
  await press('Add item');
  expect(vault.forgetProjectKey).toHaveBeenCalledWith('p1');
  expect(screen.queryByText('Map tiles')).toBeNull();
  await screen.findByRole('button', { name: 'Request access' });
  expect(field('Name / label').value).toBe('Weather');
});

test('whoever has asked for access sees so when they come back, and the items once they have the key', async () => {
  const look = server.getVaultItems.getMockImplementation()!;
  server.getVaultItems.mockResolvedValue(answer({ needs_access: true, items: [] }));
  server.requestVaultAccess.mockImplementation(async () => {
    server.getMyVaultRequest.mockResolvedValue(answer({ status: 'pending' }));
    return answer({});
  });
  const { press, choose, onAccess } = await open();
  await press('Request access');
  await screen.findByRole('button', { name: 'Access requested' });
  await choose('Shop care');
  await choose('Trail Finder');
  await press('Access requested');
  expect(server.requestVaultAccess).toHaveBeenCalledOnce();

  server.getVaultItems.mockImplementation(look);
  window.dispatchEvent(new Event('blur'));
  window.dispatchEvent(new Event('focus'));
  await screen.findByText('Map tiles');
  expect(onAccess).toHaveBeenCalledOnce();
});

test('the key goes to those whom the server names as lacking it, to oneself with no key of the server', async () => {
  const user_id = 4;
  localStorage.setItem('userData', JSON.stringify({ user_id }));
  localStorage.setItem('vault_keys', JSON.stringify({ user_id, publicKey: 'own lock', isProven: true }));
  const member = (user_id: number, has_access: boolean, public_key: string | null = `lock ${user_id}`) => ({
    user_id,
    has_access,
    public_key,
  });
  server.getVaultMembers.mockResolvedValue(
    answer({
      members: [
        member(1, true),
        member(2, false),
        member(3, false, null),
        member(5, false, 'damaged'),
        member(user_id, false),
      ],
    }),
  );
  server.shareVaultKey.mockResolvedValue(answer({ granted: [2] }));
  await open();
  await screen.findByText('Shared vault access with 1 teammate(s)');
  const sealed = [
    { user_id: 2, wrapped_key: 'key of p1 for lock 2' },
    { user_id, wrapped_key: 'key of p1 for own lock' },
  ];
  expect(server.shareVaultKey.mock.calls).toEqual([['p1', sealed]]);
});
