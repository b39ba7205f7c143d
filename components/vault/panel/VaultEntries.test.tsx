/*
 * Works the lists and forms of the vault as a person would, by names, buttons and keys, and checks
 * what stays, what is saved and where the focus goes. open renders the entries with a mocked save
 * and returns the means to press buttons and to change the props from outside. keepDrafts plays
 * the vault's part in keeping drafts through a lock; it has to be called before open, so that its
 * spies are there when the forms first ask for a draft.
 */
import { act, cleanup, screen, within } from '@testing-library/react';
import { type ComponentProps, useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { clearPersonalState } from '#core/session/personalState.ts';
import type { Draft } from '#core/vault/createDrafts.ts';
import { VaultContext } from '#core/vault/useVault.ts';
import { NO_VAULT } from '#core/vault/vaultOnDemand.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { type LoginEntry, newLogin, newNote, type ResourceVault } from '../entries/entries.ts';
import { VaultEntries } from './VaultEntries.tsx';

/**
 * The generator gives the same text each time, so the tests can name the password that they
 * expect. The meter is checked against the 40.
 */
const vault = { ...NO_VAULT, generatePassword: () => 'made-up', calculatePasswordStrength: () => 40 };
const login = (fields: Partial<LoginEntry>): LoginEntry => ({ ...newLogin(), ...fields });
const [editor, own] = [
  login({ id: 'shared 1', label: 'Editor', username: 'preview', password: 'hunter2' }),
  login({ id: 'personal 1', label: 'My own', isPersonal: true }),
];

/** Keeps what is typed as the vault does, though in the clear. */
function keepDrafts() {
  // Holds a function for each form that reads its present values. They are called only at the
  // lock, so the last thing typed is in the draft.
  const forms = new Map<string, () => Draft | undefined>();
  const kept = new Map<string, unknown>();
  vi.spyOn(vault, 'openDraft').mockImplementation((place) => kept.get(place));
  vi.spyOn(vault, 'keepDraft').mockImplementation((place, read) => {
    // Once a form has registered, the older draft is done with: what counts is what this form
    // gives at the next lock.
    kept.delete(place);
    forms.set(place, read);
    return () => void forms.delete(place);
  });
  return function lock() {
    // Has to come before cleanup, which unmounts the forms and with them their readers. The way
    // through JSON yields a copy that shares nothing with the form. A form without changes reads
    // as undefined, which JSON cannot hold, so it goes through as null and is turned back.
    for (const [place, read] of forms) kept.set(place, JSON.parse(JSON.stringify(read()?.typed ?? null)) ?? undefined);
    cleanup();
  };
}

afterEach(() => act(async () => clearPersonalState())); // closes the questions that are open

type Entries = ComponentProps<typeof VaultEntries>;

function open(initial: Partial<Entries> = {}) {
  // Each save succeeds unless a test says otherwise.
  const saveVaultEntry = vi.fn<ResourceVault['saveVaultEntry']>(async () => true);
  // Page puts its own setter here as it renders, which lets a test reach the state from outside.
  let change: (next: Partial<Entries>) => void = () => {};
  function Page() {
    const [entries, setEntries] = useState<Entries>({
      place: 'file 1',
      logins: [editor, own],
      notes: [],
      unopened: 0,
      lacksPersonal: false,
      reload() {},
      deleteVaultEntry() {},
      saveVaultEntry,
      ...initial,
    });
    // Merges, so a test names only the props that change. Page stays mounted, and the open forms
    // with it.
    change = (next) => setEntries((now) => ({ ...now, ...next }));
    return (
      <VaultContext value={vault}>
        <VaultEntries {...entries} />
      </VaultContext>
    );
  }
  const { user } = renderInApp(<Page />);
  return {
    user,
    saveVaultEntry,
    // Awaiting an async act lets the effects and promises that follow from the change settle
    // before the test goes on.
    change: (next: Partial<Entries>) => act(async () => change(next)),
    press: (name: string) => user.click(screen.getByRole('button', { name })),
  };
}

const button = (name: string) => screen.getByRole('button', { name });
const form = (name: string) => within(screen.getByRole('form', { name }));

test('a form keeps what was typed until it is saved, whatever happens around it', async () => {
  const { user, press, change, saveVaultEntry } = open();
  await press('Edit: My own');
  // No click is needed before typing: the label has the focus once the form opens.
  await user.keyboard(' account');
  await press('Add Note');
  await user.keyboard('Who to call');

  await change({ logins: [editor] }); // also when somebody has deleted its entry
  await change({ logins: [{ ...editor, label: 'Changed' }, own] });
  // Only the next save fails, so the form must stay with its text. The Enter further down meets
  // the default again and closes it.
  saveVaultEntry.mockResolvedValueOnce(false);
  await user.click(form('Login').getByRole('button', { name: 'Save' }));
  expect(form('Login').getByLabelText(/^Label/)).toHaveProperty('value', 'My own account');

  await user.click(form('Login').getByLabelText('Username'));
  await user.keyboard('mara{Enter}');
  const typed = { label: 'My own account', username: 'mara', isPersonal: true };
  // The third argument is the entry that the form was opened with, although it was missing from
  // the list for a while.
  expect(saveVaultEntry).toHaveBeenLastCalledWith('login', expect.objectContaining(typed), own);
  expect(screen.queryByRole('form', { name: 'Login' })).toBeNull();
  expect(document.activeElement).toBe(button('Edit: My own'));
  expect(form('Note').getByLabelText('Note label')).toHaveProperty('value', 'Who to call');
});

test('words are given up only when asked, and the focus is back at the button', async () => {
  const { user, press } = open();
  await press('Edit: Editor');
  await press('Edit: My own'); // nothing is typed yet
  await user.keyboard('!');
  // With "!" typed, going to another entry raises a question. The first answer leaves the form as
  // it is; the second, asked for again below, opens the other entry.
  await press('Edit: Editor');
  await press('Keep editing');
  expect(form('Login').getByLabelText(/^Label/)).toHaveProperty('value', 'My own!');
  await press('Edit: Editor');
  await press('Discard changes');
  expect(form('Login').getByLabelText(/^Label/)).toHaveProperty('value', 'Editor');
  // Nothing was typed in this form, so Escape closes it without a question.
  await user.keyboard('{Escape}');
  expect(document.activeElement).toBe(button('Edit: Editor'));

  await press('Add Login');
  // Here Escape would lose a word, so the question comes first.
  await user.keyboard('New{Escape}');
  await press('Discard changes');
  expect(screen.queryByRole('form')).toBeNull();
  expect(document.activeElement).toBe(button('Add Login'));
});

test('a login is sent as it was filled in, with its own fields', async () => {
  const { user, press, saveVaultEntry } = open();
  await press('Add Login');
  await user.keyboard('Server');
  await press('Generate password');
  expect(screen.getByRole('meter').getAttribute('aria-valuenow')).toBe('40');
  for (const words of ['One', 'PIN']) {
    await press('Add Field');
    await user.keyboard(`${words}{Tab}1234`);
  }
  // The index 1 is the field "PIN" and 0 is "One". The order of these two steps matters: after the
  // removal, "PIN" would stand at 0.
  await user.click(screen.getAllByRole('button', { name: 'Not sensitive' })[1]!);
  await user.click(screen.getAllByRole('button', { name: 'Remove field' })[0]!);
  await press('Add Field'); // and left empty
  await user.click(screen.getByText('Personal (only visible to me)'));
  await press('Save');
  // The typed values are compared as a whole, so the test would fail if the ids, generated or
  // former were sent along, or the field that was left empty.
  expect(saveVaultEntry).toHaveBeenCalledWith(
    'login',
    {
      ...{ label: 'Server', username: '', password: 'made-up', totp_secret: '', notes: '', isPersonal: true },
      custom_fields: [{ key: 'PIN', value: '1234', sensitive: true }],
    },
    expect.objectContaining({ label: '' }),
  );
});

test('the password that was stored and the generated one can be copied until the form closes', async () => {
  const { press } = open();
  await press('Edit: Editor');
  await press('Generate password');
  // After the second press "made-up" has itself been replaced by the same text. Were it listed as
  // a former password too, two buttons would have one name and the press below would throw.
  await press('Generate password');
  for (const [name, password] of [
    ['Copy former password', 'hunter2'],
    ['Copy new password', 'made-up'],
  ]) {
    await press(name!);
    expect(await navigator.clipboard.readText()).toBe(password);
  }
});

test('a typed secret that gives no code is refused at its field, and a stored one is not', async () => {
  // The stored secret gives no code either. With the 8 typed after it, it no longer equals what
  // was stored, and so it is checked and refused.
  const { user, press, saveVaultEntry } = open({ logins: [{ ...editor, totp_secret: 'broken 1' }] });
  // Looked up anew on each call, since the form closes and opens again between the steps.
  const secret = () => form('Login').getByLabelText(/^TOTP/);
  await press('Edit: Editor');
  await user.type(secret(), '8');
  await press('Save');
  screen.getByText(/^This gives no code/);
  expect(document.activeElement).toBe(secret());
  await user.clear(secret());
  await user.type(secret(), 'GEZD-GNBV');
  await press('Save');
  // The mocked save leaves the list as it was, so this form begins with "broken 1" once more. Left
  // untouched, it is saved.
  await press('Edit: Editor');
  await press('Save');
  // Two calls for three presses of Save: the refused one never got as far as the vault.
  expect(saveVaultEntry.mock.calls.map(([, typed]) => typed)).toMatchObject([
    { totp_secret: 'GEZD-GNBV' },
    { totp_secret: 'broken 1' },
  ]);
});

test('secrets are masked, and copied as they are', async () => {
  const pin = { key: 'PIN', value: '482913', sensitive: true };
  const note = { ...newNote(), label: 'Sealed', content: 'a\nb', encrypted: true };
  const { user, press } = open({ logins: [{ ...editor, custom_fields: [pin] }], notes: [note] });
  // Searches the markup and not just the visible text, so a secret in an attribute would be found
  // too.
  expect(document.body.innerHTML).not.toMatch(/hunter2|482913/);
  await press('Copy PIN');
  expect(await navigator.clipboard.readText()).toBe('482913');
  await screen.findByText('Copied to clipboard');
  await user.click(button('Show password'));
  screen.getByText('hunter2');
  screen.getByRole('img', { name: 'Encrypted' });
});

test('after a lock the forms stand where they stood, with what was typed', async () => {
  const lock = keepDrafts();
  const before = open();
  await before.press('Edit: Editor');
  await before.press('Generate password');
  await before.press('Add Note');
  await before.user.keyboard('Gate');
  lock();

  const { press, saveVaultEntry } = open();
  // The former passwords are part of the draft, so they come back along with what stands in the
  // fields.
  await press('Copy former password');
  expect(await navigator.clipboard.readText()).toBe('hunter2');
  await screen.findByText('What you typed is back.');
  expect(form('Note').getByLabelText('Note label')).toHaveProperty('value', 'Gate');
  await act(async () => form('Login').getByRole('button', { name: 'Save' }).click());
  const opened = expect.objectContaining({ id: editor.id });
  expect(saveVaultEntry).toHaveBeenCalledWith('login', expect.objectContaining({ password: 'made-up' }), opened);
  // A second lock shows that saving ended the draft: otherwise the login's form would stand open
  // again on the third page.
  lock();
  open();
  expect(screen.queryByRole('form', { name: 'Login' })).toBeNull();
});

test('whoever loses the vault keeps what they were about to add, and nothing that was opened', async () => {
  const { user, press, change } = open();
  await press('Edit: Editor');
  // Both forms are open from here on, as the edited entry and the new one have places of their
  // own.
  await press('Add Login');
  await user.keyboard('new one');
  await change({ logins: [], isShutOut: true });
  screen.getByDisplayValue('new one');
  // One form and not two: the edited login's form held the stored password and has to go with the
  // list.
  expect(screen.getAllByRole('form')).toHaveLength(1);
  expect(screen.queryByDisplayValue('hunter2')).toBeNull();
});
