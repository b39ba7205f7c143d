import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { GlobalKeyboardShortcuts } from './GlobalKeyboardShortcuts.tsx';
import { KeyboardShortcutsProvider } from './KeyboardShortcutsProvider.tsx';

test('the keys for a commitment never search while it is not known who writes any', async () => {
  const search = vi.fn();
  window.addEventListener('toggleMagicSearch', search);
  const { user, store } = renderInApp(
    <KeyboardShortcutsProvider>
      <GlobalKeyboardShortcuts />
    </KeyboardShortcutsProvider>,
  );
  const press = () => user.keyboard('{Control>}{Shift>}K{/Shift}{/Control}');
  await press();
  expect(store.now().openDrawer).toBeUndefined();
  expect(search).not.toHaveBeenCalled();

  act(() => store.setItem('allowedFeatures', ['commitments']));
  await press();
  expect(store.now().openDrawer).toBe('commitments');
  expect(search).not.toHaveBeenCalled();

  act(() => store.setItem('allowedFeatures', []));
  await press();
  expect(search).toHaveBeenCalledOnce();
});

test.each([
  ['/my-tasks', 1, '/my-tasks'],
  ['/home', 0, '/projects?newTask=true'],
  ['/projects?id=p1', 0, '/projects?id=p1&newTask=true'], // whose page is still loading
])('the keys for a new task, on %s', async (path, inPlace, address) => {
  const openInPlace = vi.fn();
  window.addEventListener('menu-bar-new-task', openInPlace);
  const { user } = renderInApp(
    <KeyboardShortcutsProvider>
      <GlobalKeyboardShortcuts />
    </KeyboardShortcutsProvider>,
    { path },
  );
  await user.keyboard('{Control>}{Shift>}A{/Shift}{/Control}');
  expect(openInPlace).toHaveBeenCalledTimes(inPlace);
  expect(window.location.pathname + window.location.search).toBe(address);
});
