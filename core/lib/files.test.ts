/*
 * Covers the addresses of stored files, telling a drag of files from one of text, and opening a
 * picture in a window of its own. The window is always a mock, so the tests look at what is
 * written into its document or at whether it was asked for.
 */
import { expect, test, vi } from 'vitest';
import { containsFiles, getImageURL } from './files.ts';
import { openImageNewTab } from './openImageNewTab.ts';

// Only a scheme directly followed by its colon makes a whole address: 'httpjavascript:1' begins
// with "http" but is still put under the base for files.
test.each([
  ['chat/1.png', `${location.origin}/files/chat/1.png`],
  ['/chat/1.png', `${location.origin}/files/chat/1.png`],
  ['httpjavascript:1', `${location.origin}/files/httpjavascript:1`],
  ['https://a.test/1.png', 'https://a.test/1.png'],
  ['blob:https://a.test/1', 'blob:https://a.test/1'],
  ['', undefined],
])('the address of "%s"', (path, address) => {
  expect(getImageURL(path)).toBe(address);
});

test('a drag with files is told from one of text', () => {
  const drag = (...types: string[]) => ({ dataTransfer: { types } as unknown as DataTransfer });
  expect([drag('text/plain', 'Files'), drag('text/plain'), { dataTransfer: null }].map(containsFiles)).toEqual([
    true,
    false,
    false,
  ]);
});

test('a picture opens alone, whatever its address holds', () => {
  // Takes the place of the new window's document, so that its title and elements can be read
  // afterwards.
  const view = document.implementation.createHTMLDocument();
  const open = vi.spyOn(window, 'open').mockReturnValue({ document: view } as Window);
  openImageNewTab('https://a.test/"><script>1</script>.png');
  expect([view.title, view.body.children.length, view.querySelector('script')]).toEqual(['Image View', 1, null]);
  expect(view.querySelector('img')?.src).toContain('https://a.test/');

  // Forgets the call for the picture above; otherwise the last expectation would fail.
  open.mockClear();
  openImageNewTab('javascript:alert(1)');
  openImageNewTab('data:text/html,<script>1</script>');
  expect(open).not.toHaveBeenCalled();
});

test('a blocked window is told in the console', () => {
  vi.spyOn(window, 'open').mockReturnValue(null);
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  openImageNewTab('data:image/png;base64,AA==');
  expect(warn).toHaveBeenCalledWith('Failed to open new window. Please check your popup blocker settings.');
});
