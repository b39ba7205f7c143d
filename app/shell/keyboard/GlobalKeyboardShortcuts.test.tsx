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
