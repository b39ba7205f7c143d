/*
 * Runs the viewer together with its real loading and saving code, and replaces the two file
 * services and `fetch`. The tests set what the server answers, use the viewer as a person would,
 * and check what is shown and what reaches `saveFileMarkdown`. They cover where the text comes
 * from, a file that can't be saved, and two conflicts that have to be settled before anything is
 * written.
 */
import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeEach, expect, test, vi } from 'vitest';
import { getFileMarkdown, saveFileMarkdown } from '#core/services/files.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { MarkdownFileViewer } from './MarkdownFileViewer.tsx';

// Vitest lifts this above the imports, so the viewer's own modules get the mocks as well.
vi.mock('#core/services/files.ts', () => ({ getFileMarkdown: vi.fn(), saveFileMarkdown: vi.fn() }));

const stored = vi.fn<typeof fetch>();

beforeEach(() => {
  vi.stubGlobal('fetch', stored);
  // Builds a new response for each call, since a body can be read only once.
  stored.mockImplementation(async () => new Response('stored'));
  // Null stands for a server without a text of its own, which sends `readMarkdown` on to the
  // stored file.
  vi.mocked(getFileMarkdown).mockResolvedValue({ success: true, content: null });
});

// Each row holds a title, the file, the server's content and the text expected. An empty string
// counts as an answer, because `readMarkdown` checks for a string and not for a truthy value.
// Without an id the server isn't asked, so 'unread' must not appear.
test.each([
  ['the text that the server has, an empty one too', { id: 1, filename: 'a.md' }, '', ''],
  ['else the stored file', { id: 1, filename: 'a.md' }, null, 'stored'],
  ['of an entry without an id', { filename: 'a.md' }, 'unread', 'stored'],
  ['or the reason why there is none', { id: 1 }, null, "Couldn't load the markdown file: No file URLTry again"],
])('shows %s', async (_, file, content, shown) => {
  vi.mocked(getFileMarkdown).mockResolvedValue({ success: true, content });
  const { container } = render(<MarkdownFileViewer file={file} />);
  await vi.waitFor(() => expect(container.textContent).not.toContain('Loading…'));
  // `textContent` joins its parts without a space, which is why the label of the retry button
  // follows the reason directly.
  expect(container.querySelector('header + div')?.textContent?.trim()).toBe(shown);
});

test('keeps the text of an attachment that cannot be saved', async () => {
  render(<MarkdownFileViewer file={{ name: 'a.md', filename: 'a.md' }} />);
  await userEvent.click(await screen.findByRole('button', { name: 'Edit' }));
  await userEvent.type(screen.getByLabelText('Markdown'), ' and more');
  await userEvent.click(screen.getByRole('button', { name: 'Save' }));
  await screen.findByText("This attachment can't be edited.");
  expect(screen.getByLabelText<HTMLTextAreaElement>('Markdown').value).toBe('stored and more');
  // Without an id the viewer's `save` stops before any request.
  expect(saveFileMarkdown).not.toHaveBeenCalled();
  await userEvent.click(screen.getByRole('button', { name: 'Cancel' }));
  await userEvent.click(await screen.findByRole('button', { name: 'Discard changes' }));
  expect(screen.queryByLabelText('Markdown')).toBeNull();
});

test('a file that somebody else has changed, too, is saved when the person has seen both', async () => {
  const read = vi.mocked(getFileMarkdown).mockResolvedValue({ success: true, content: 'One' });
  const save = vi.mocked(saveFileMarkdown).mockResolvedValue({ success: true });
  render(<MarkdownFileViewer file={{ id: 1, name: 'a.md' }} />);
  await userEvent.click(await screen.findByRole('button', { name: 'Edit' }));
  await userEvent.type(screen.getByLabelText('Markdown'), ' of mine');
  const press = (name: string) => userEvent.click(screen.getByRole('button', { name }));

  // Spoils just the next read, the one made before writing. For saving, a refusal isn't replaced
  // by the stored file, so the server's words are shown and nothing is sent.
  read.mockResolvedValueOnce({ success: false, message: 'Not now.' });
  await press('Save');
  await screen.findByText('Not now.');
  // The file now differs both from 'One', where the typing began, and from 'One of mine', so the
  // person has to choose.
  read.mockResolvedValue({ success: true, content: 'Theirs\r\n' });
  await press('Save');
  await screen.findByRole('region', { name: 'Two versions of the file' });
  expect(save).not.toHaveBeenCalled();
  await press('Keep both');
  await press('Save');
  await screen.findByRole('button', { name: 'Edit' });
  // Their text comes first, then an empty line, then the typed one; the line break at the end of
  // theirs is not doubled. A single call proves that the two earlier presses wrote nothing.
  expect(save).toHaveBeenCalledExactlyOnceWith(1, 'Theirs\n\nOne of mine');
});

test('a text that an earlier version has kept alone is saved as well when the person has seen both', async () => {
  vi.mocked(getFileMarkdown).mockResolvedValue({ success: true, content: 'One' });
  const save = vi.mocked(saveFileMarkdown).mockResolvedValue({ success: true });
  // Holds no text that the typing started from, so the viewer asks although the server still says
  // 'One'. The key must equal the one that the viewer derives from this file.
  unsentTexts.keep('markdown file 2', { text: 'One of mine' });
  render(<MarkdownFileViewer file={{ id: 2, resource_type: 'file', name: 'a.md' }} />);
  await screen.findByText(/^This file may have changed since you wrote here\./);
  await userEvent.click(screen.getByRole('button', { name: 'Keep mine' }));
  await userEvent.click(screen.getByRole('button', { name: 'Save' }));
  await screen.findByRole('button', { name: 'Edit' });
  expect(save).toHaveBeenLastCalledWith(2, 'One of mine');
});
