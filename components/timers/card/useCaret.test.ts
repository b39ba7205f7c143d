/*
 * Runs the hook on a real text field and checks where the caret lands when the text is replaced
 * from outside.
 */
import { renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { useCaret } from './useCaret.ts';

// The bar marks the caret. In the second case it goes from 10 to 27, by the 17 characters added
// above.
test.each([
  ['above it', 'Fixed the |', 'Kim was here\nFixed the |'],
  ['above it, which begins alike', 'Fixed the |', 'Fixed the footer\nFixed the |'],
  ['below it', 'Fixed the | menu', 'Fixed the | menu\nKim was here'],
])('whoever writes stays in their line when another one comes %s', (_, typed, merged) => {
  // The hook moves the caret of the focused field alone.
  const area = document.createElement('textarea');
  document.body.append(area);
  area.focus();
  const plain = (text: string) => text.replace('|', '');
  const { result, rerender } = renderHook((text) => useCaret({ current: area }, text), { initialProps: '' });
  result.current.expect(plain(typed), typed.indexOf('|'));
  area.value = plain(typed);
  rerender(plain(typed));
  area.value = plain(merged);
  rerender(plain(merged));
  expect(area.selectionStart).toBe(merged.indexOf('|'));
});
