/*
 * Takes the hook through both halves of a form's life: mounted, no question means going on;
 * unmounted, a question resolves to false without a dialog.
 */
import { renderHook, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { useAskOnce } from './useAskOnce.ts';

test('whoever has closed the form is asked nothing, and goes no further', async () => {
  const { result, unmount } = renderHook(useAskOnce);
  expect(await result.current(undefined)).toBe(true);
  unmount();
  expect(await result.current({ message: 'Record another one?' })).toBe(false);
  expect(screen.queryByRole('alertdialog')).toBeNull();
});
