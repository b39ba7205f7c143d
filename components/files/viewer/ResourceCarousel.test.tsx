/*
 * Tests the viewer through what people see and press: which entry is shown, how its name reads,
 * where saved fields go, and which entries can be described or given another address. The saving
 * services are mocked, so the tests check what they are called with and what the viewer makes of
 * their answers. Some cases draw a thumbnail beside the viewer, since both must agree on names and
 * drafts.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import { saveLinkedFile } from '#core/api/saveFile.ts';
import { updateProjectFileMeta, updateProjectResource } from '#core/services/projectResources.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { FileThumbnail } from '../thumbnail/FileThumbnail.tsx';
import { ResourceCarousel } from './ResourceCarousel.tsx';

vi.mock('#core/services/projectResources.ts', () => ({
  updateProjectFileMeta: vi.fn(),
  updateProjectResource: vi.fn(),
}));

const steps = { onClose: vi.fn(), handlePrev: vi.fn(), handleNext: vi.fn() };
const files = [
  { id: 1, name: 'a.zip', filename: 'a.zip' },
  { id: 2, name: 'b.zip', filename: 'b.zip' },
];

// -1 is the closed viewer and 2 is one past the last of two entries; both find no file.
test.each([-1, 2])('shows nothing at %i', (openIndex) => {
  render(<ResourceCarousel {...steps} files={files} openIndex={openIndex} />);
  expect(document.body.textContent).toBe('');
});

// U+202E turns the reading order, so the first name would look like "invoice-exe.pdf". U+200C has
// no width either but belongs to Persian spelling, so it has to stay.
test.each([
  ['a program that would read as a PDF', 'invoice-\u202Efdp.exe', 'invoice-fdp.exe'],
  ['a Hebrew name', '\u200Fחשבונית 12.pdf', 'חשבונית 12.pdf'],
  ['a Persian name, whose letters a sign without width keeps apart', 'گزارش\u200Cها.pdf', 'گزارش\u200Cها.pdf'],
])('%s is shown and saved without direction marks', (_, name, shown) => {
  // Keeps the test from following the link, and records in `contexts` the anchor that was clicked.
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue();
  const file = { name, filename: name };
  render(<FileThumbnail file={file} onClickItem={() => {}} />);
  render(<ResourceCarousel {...steps} files={[file]} openIndex={0} />);
  for (const role of ['button', 'dialog', 'heading']) screen.getByRole(role, { name: shown });
  saveLinkedFile('https://a.test', name);
  expect(click.mock.contexts).toMatchObject([{ download: shown }]);
});

test('a link whose address only ends like that of a picture is shown as the page that it is', () => {
  // The address ends in "ico" without a dot before it, and is tried as a picture first.
  const mexico = { type: 'link', name: 'Mexico', filename: 'http://a.test/mexico' };
  render(<ResourceCarousel {...steps} files={[mexico]} openIndex={0} />);
  // The test environment loads no pictures, so the failure that leads to the page view is fired by
  // hand.
  fireEvent.error(screen.getByRole('img', { name: 'Mexico' }));
  expect(screen.getByRole('link', { name: 'Open' }).getAttribute('href')).toBe(mexico.filename);
});

test('what is saved goes into the newest list, and shows whether or not the caller takes it', async () => {
  vi.mocked(updateProjectFileMeta).mockResolvedValue({ success: true });
  const onResourceUpdate = vi.fn();
  const { rerender } = render(<ResourceCarousel {...steps} files={files} openIndex={0} />);
  // This name and the callback arrive only with the second drawing. The entry on show, its
  // position and the step functions stay the same, so the memoized viewer isn't drawn again, yet
  // saving must use the new list and callback.
  const renamed = { ...files[1]!, name: 'c.zip' };
  rerender(
    <ResourceCarousel {...steps} files={[files[0]!, renamed]} openIndex={0} onResourceUpdate={onResourceUpdate} />,
  );
  await userEvent.click(screen.getByRole('button', { name: 'Add description' }));
  // The blanks at both ends are trimmed before saving: " Fonts " is sent as "Fonts".
  await userEvent.keyboard(' Fonts {Control>}{Enter}{/Control}');
  // `files` never receives the new text, so it can only come from what the viewer itself keeps.
  await screen.findByText('Fonts');
  expect(updateProjectFileMeta).toHaveBeenCalledWith(1, { description: 'Fonts' });
  expect(onResourceUpdate).toHaveBeenCalledWith([
    { ...files[0], description: 'Fonts', instructions: 'Fonts' },
    renamed,
  ]);
});

test('a description that is being written is the same text in the viewer and at the thumbnail', async () => {
  const described = [{ ...files[0]!, description: 'Fonts' }];
  const page = (openIndex: number) => (
    <>
      <FileThumbnail file={described[0]!} />
      <ResourceCarousel {...steps} files={described} openIndex={openIndex} />
    </>
  );
  const { rerender } = render(page(0));
  await userEvent.click(screen.getByRole('button', { name: 'Edit' }));
  await userEvent.keyboard(' of the logo');
  // Closes the viewer without ending the draft, which the thumbnail then picks up: "Fonts" plus "
  // of the logo".
  rerender(page(-1));
  await userEvent.hover(screen.getByRole('button', { name: 'Description of a.zip' }));
  await userEvent.click(screen.getByRole('button', { name: 'Edit' }));
  expect(screen.getByRole<HTMLTextAreaElement>('textbox').value).toBe('Fonts of the logo');
  await userEvent.click(screen.getByRole('button', { name: 'Cancel' }));
  await userEvent.click(await screen.findByRole('button', { name: 'Discard changes' }));
  // Discarding at the thumbnail ended the shared draft, so the viewer opens without a field.
  rerender(page(0));
  expect(screen.queryByRole('textbox')).toBeNull();
});

// These entries are numbered apart from stored files. If they offered a description, saving it for
// number 1 would change file 1.
test.each([
  { type: 'link' }, // of a task
  { type: 'note', resource_type: 'project_resource' },
  { type: 'application/pdf', resource_type: 'project_resource' },
] as const)('no description of %j would go to the file with its number', (fields) => {
  const entry = { id: 1, name: 'Plan', description: 'Of a file', ...fields };
  render(
    <>
      <FileThumbnail file={entry} />
      <ResourceCarousel {...steps} files={[entry]} openIndex={0} />
    </>,
  );
  expect(screen.queryByText('Of a file')).toBeNull();
  expect(screen.queryByRole('button', { name: /description/i })).toBeNull();
});

test('a link may lack its protocol, and says why it is refused; that of a task is a file, with a number of its own', async () => {
  // The answer has no `error`, so the dialog has to show its `message`.
  vi.mocked(updateProjectResource).mockResolvedValue({ success: false, message: 'No page answers there.' });
  const ofTask = { id: 1, type: 'link', name: 'Site', url: 'https://a.test' };
  const link = { ...ofTask, resource_type: 'project_resource' } as const;
  const { user, rerender } = renderInApp(<ResourceCarousel {...steps} files={[link]} openIndex={0} />);
  await user.click(screen.getByRole('button', { name: 'Edit URL' }));
  const field = screen.getByLabelText('URL');
  await user.clear(field);
  await user.type(field, 'b.test/plan{Enter}');
  await screen.findByText('No page answers there.');
  expect(updateProjectResource).toHaveBeenCalledWith(1, { name: 'Site', url: 'https://b.test/plan' });
  // The same number and address, but without `resource_type` the link isn't a project resource and
  // loses its edit button.
  rerender(<ResourceCarousel {...steps} files={[ofTask]} openIndex={0} />);
  expect(screen.queryByRole('button', { name: 'Edit URL' })).toBeNull();
});

// React events bubble along the component tree, even out of a portal, so a surrounding row would
// hear the viewer's presses unless they are stopped.
test('a press in the viewer is none on the row that it was opened from', async () => {
  const press = vi.fn();
  render(
    <div role="presentation" onPointerDown={press} onMouseDown={press} onClick={press}>
      <ResourceCarousel {...steps} files={files} openIndex={0} />
    </div>,
  );
  await userEvent.click(screen.getByRole('button', { name: 'Next' }));
  expect(steps.handleNext).toHaveBeenCalledOnce();
  expect(press).not.toHaveBeenCalled();
});
