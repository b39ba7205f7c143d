/*
 * Checks the change from the plain field to the loaded editor: words typed early reach `onChange`
 * as escaped markup behind the old text, then stand in the editor, which has the focus.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { RichTextEditor } from './RichTextEditor.tsx';

test('who comes to an editor before its code writes at once, and goes on there as soon as that is loaded', async () => {
  const typed = vi.fn();
  const { container } = render(
    <RichTextEditor value="<p>Old</p>" onChange={(editor) => typed(editor.getHTML())} isFocused />,
  );
  const field = screen.getByRole<HTMLTextAreaElement>('textbox');
  expect(document.activeElement).toBe(field);
  for (const value of ['', 'New <b>']) act(() => void fireEvent.change(field, { target: { value } }));
  expect(typed).toHaveBeenLastCalledWith('<p>Old</p><p>New &lt;b&gt;</p>');
  // `textContent` puts nothing between the two paragraphs, hence "OldNew".
  await waitFor(() => expect(container.querySelector('[contenteditable]')?.textContent).toBe('OldNew <b>'));
  expect(screen.getByRole('textbox').contains(document.activeElement)).toBe(true);
});
