import './KeyboardShortcutsHelp.tsx'; // loaded on demand, which takes long the first time
import { act, fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useEffect } from 'react';
import { expect, test, vi } from 'vitest';
import type { KeyboardShortcut } from '#ui/keyboard/shortcuts.ts';
import { useKeyboardShortcutsContext } from '#ui/keyboard/useKeyboardShortcutsContext.ts';
import { KeyboardShortcutsProvider } from './KeyboardShortcutsProvider.tsx';

type Context = ReturnType<typeof useKeyboardShortcutsContext>;

function renderProvider(): { context: Context } {
  const held = {} as { context: Context };
  function Holder() {
    const context = useKeyboardShortcutsContext();
    useEffect(() => void (held.context = context));
    return (
      <>
        <input />
        <button type="button">Elsewhere</button>
      </>
    );
  }
  render(<Holder />, { wrapper: KeyboardShortcutsProvider });
  return held;
}

function shortcut(id: string, keys: readonly string[], more: Partial<KeyboardShortcut> = {}) {
  return { id, keys, description: id, ...more, handler: vi.fn<() => void>() };
}

test('an id that is registered again keeps its place', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const held = renderProvider();
  const [first, other, second] = [shortcut('save', ['s']), shortcut('other', ['o']), shortcut('save', ['x'])];
  act(() => [first, other, second].forEach(held.context.registerShortcut));
  expect(held.context.shortcuts.map(({ id, keys }) => [id, ...keys])).toEqual([
    ['toggle-help', 'cmd', '/'],
    ['save', 'x'],
    ['other', 'o'],
  ]);
  expect(warn.mock.calls).toEqual([['Shortcut with id "save" already exists. Updating instead.']]);
  act(() => held.context.unregisterShortcut('save'));
  expect(held.context.shortcuts.map(({ id }) => id)).toEqual(['toggle-help', 'other']);
});

test('one press runs the first shortcut that it belongs to, once', () => {
  const held = renderProvider();
  const off = shortcut('off', ['cmd', 'k'], { enabled: false });
  const [search, later, plain] = [
    shortcut('search', ['cmd', 'k']),
    shortcut('later', ['cmd', 'k']),
    shortcut('plain', ['j']),
  ];
  act(() => [off, search, later, plain].forEach(held.context.registerShortcut));

  screen.getByRole('textbox').focus();
  const isDefaultKept = fireEvent.keyDown(screen.getByRole('textbox'), { key: 'k', ctrlKey: true });
  expect(isDefaultKept).toBe(false);
  const isRepeatKept = fireEvent.keyDown(screen.getByRole('textbox'), { key: 'k', ctrlKey: true, repeat: true });
  expect(isRepeatKept).toBe(false);
  expect([off, search, later].map(({ handler }) => handler.mock.calls.length)).toEqual([0, 1, 0]);

  fireEvent.keyDown(screen.getByRole('textbox'), { key: 'j' });
  expect(plain.handler).not.toHaveBeenCalled();
  screen.getByRole('button').focus();
  fireEvent.keyDown(screen.getByRole('button'), { key: 'j' });
  expect(plain.handler).toHaveBeenCalledOnce();
});

test('the help makes way for the shortcut that was looked up in it', async () => {
  const held = renderProvider();
  const search = shortcut('search', ['cmd', 'k']);
  act(() => held.context.registerShortcut(search));
  const press = (key: string) => fireEvent.keyDown(screen.getByRole('textbox'), { key, ctrlKey: true });
  press('/');
  await screen.findByRole('dialog');
  press('k');
  expect(search.handler).toHaveBeenCalledOnce();
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('the help lists what is there by its groups, until Escape or its own shortcut', async () => {
  const held = renderProvider();
  act(() => held.context.registerShortcut(shortcut('Save', ['cmd', 's'], { enabled: false })));
  const openHelp = () => fireEvent.keyDown(screen.getByRole('textbox'), { key: '/', ctrlKey: true });
  openHelp();
  const help = await screen.findByRole('dialog', { name: 'Keyboard Shortcuts' });
  expect(help.textContent).toBe('Keyboard ShortcutsGeneralShow keyboard shortcutsCtrl+/OtherSaveCtrl+S');
  await userEvent.keyboard('{Escape}');
  expect(screen.queryByRole('dialog')).toBeNull();
  openHelp();
  openHelp();
  expect(screen.queryByRole('dialog')).toBeNull();
});
