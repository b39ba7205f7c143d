import { render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { confirmDelete } from '../dialogs/confirmDelete.tsx';
import { Dialog } from '../dialogs/Dialog.tsx';
import { FadeOut } from './FadeOut.tsx';
import { useEscape } from './useEscape.ts';

const onEscapeOfPage = vi.fn();

function Page({ asksFirst = false }) {
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  useEscape(onEscapeOfPage, 0);
  return (
    <>
      <button type="button" onClick={() => setIsOpen(true)}>
        Open
      </button>
      <FadeOut isOpen={isOpen} ms={300}>
        <Dialog name="Notes" onClose={asksFirst ? () => confirmDelete({ onConfirm: close }) : close}>
          <input aria-label="Text" />
        </Dialog>
      </FadeOut>
    </>
  );
}

test('a closed dialog fades out of the way of focus, clicks and keys, and opens anew at any moment', async () => {
  render(<Page />);
  expect(screen.queryByRole('dialog')).toBeNull();
  const opener = screen.getByRole('button');
  await userEvent.click(opener);
  await userEvent.type(screen.getByRole('textbox'), 'half{Escape}');
  expect(screen.getByRole('dialog').closest('[inert]')).not.toBeNull();
  expect(document.activeElement).toBe(opener);
  expect(onEscapeOfPage).not.toHaveBeenCalled();
  await userEvent.keyboard('{Escape}');
  expect(onEscapeOfPage).toHaveBeenCalledOnce();

  await userEvent.click(opener);
  expect(document.activeElement).toBe(screen.getByRole('dialog'));
  expect(screen.getByRole<HTMLInputElement>('textbox').value).toBe('');
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
});

test('a dialog that asked before it closed gives the focus back while it fades out', async () => {
  render(<Page asksFirst />);
  const opener = screen.getByRole('button');
  await userEvent.click(opener);
  await userEvent.type(screen.getByRole('textbox'), 'half{Escape}');
  await userEvent.click(await screen.findByRole('button', { name: 'Delete' }));
  await waitFor(() => expect(screen.queryByRole('alertdialog')).toBeNull());
  expect(document.activeElement).toBe(opener);
});
