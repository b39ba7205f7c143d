import { render, screen } from '@testing-library/react';
import userEvent, { type UserEvent } from '@testing-library/user-event';
import { useRef, useState, type ReactNode } from 'react';
import { expect, test, vi } from 'vitest';
import { confirmDelete } from '../dialogs/confirmDelete.tsx';
import { Dialog } from '../dialogs/Dialog.tsx';
import { Dropdown } from './Dropdown.tsx';

interface MenuProps {
  readonly isSticky?: boolean;
  readonly onPick?: () => void;
  readonly children?: ReactNode;
}

function Menu({ isSticky, onPick, children }: MenuProps) {
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  return (
    <>
      <button ref={trigger} type="button" onClick={() => setIsOpen(!isOpen)}>
        Trigger
      </button>
      <Dropdown isOpen={isOpen} trigger={trigger} onClose={() => setIsOpen(false)} isSticky={isSticky}>
        <button
          onClick={() => {
            onPick?.();
            setIsOpen(false);
          }}
        >
          Pick
        </button>
        {children}
      </Dropdown>
      <button>Elsewhere</button>
    </>
  );
}

test.each([
  ['Escape', '{Escape}', false],
  ['Tab out of it', '{Tab}', false],
  ['Shift and Tab out of it', '{Shift>}{Tab}', false],
  ['a pick', '{Enter}', false],
  ['Escape, when sticky', '{Escape}', true],
])('%s closes the panel and gives the focus back', async (_, keys, isSticky) => {
  const user = userEvent.setup();
  render(<Menu isSticky={isSticky} />);
  await user.click(screen.getByText('Trigger'));
  screen.getByText('Pick').focus();
  await user.keyboard(keys);
  expect(screen.queryByText('Pick')).toBeNull();
  expect(document.activeElement).toBe(screen.getByText('Trigger'));
});

test.each([
  ['closes', false, 0],
  ['leaves', true, 1],
])('a press outside %s the panel (sticky: %s)', async (_, isSticky, open) => {
  const user = userEvent.setup();
  render(<Menu isSticky={isSticky} />);
  await user.click(screen.getByText('Trigger'));
  await user.click(screen.getByText('Elsewhere'));
  expect(screen.queryAllByText('Pick')).toHaveLength(open);
  expect(document.activeElement).toBe(screen.getByText('Elsewhere'));
});

test.each([
  ['Escape', (user: UserEvent) => user.keyboard('{Escape}')],
  [
    'a press beside the dialog',
    (user: UserEvent) => user.click(screen.getByRole('dialog').parentElement!.parentElement!),
  ],
])('in a dialog it lies inside, and %s closes it alone', async (_, leave) => {
  const user = userEvent.setup();
  const onClose = vi.fn();
  render(
    <Dialog name="Task" onClose={onClose}>
      <Menu />
    </Dialog>,
  );
  await user.click(screen.getByText('Trigger'));
  expect(screen.getByRole('dialog').contains(screen.getByText('Pick'))).toBe(true);
  await leave(user);
  expect(screen.queryByText('Pick')).toBeNull();
  expect(onClose).not.toHaveBeenCalled();
});

function Reply({ isDialog }: { readonly isDialog: boolean }) {
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const close = () => setIsOpen(false);
  const form = (
    <form onSubmit={close}>
      <button>Send</button>
    </form>
  );
  return (
    <>
      <button ref={trigger} type="button" onClick={() => setIsOpen(true)}>
        Reply
      </button>
      {isDialog ? (
        isOpen && (
          <Dialog name="Reply" onClose={close}>
            {form}
          </Dialog>
        )
      ) : (
        <Dropdown isOpen={isOpen} trigger={trigger} onClose={close}>
          {form}
        </Dropdown>
      )}
    </>
  );
}

test.each([
  ['dialog', true],
  ['panel', false],
])('a %s opened from inside leaves the panel open, and its form is not the one around them', async (_, isDialog) => {
  const user = userEvent.setup();
  const onSubmit = vi.fn();
  render(
    <form onSubmit={onSubmit}>
      <Menu>
        <Reply isDialog={isDialog} />
      </Menu>
    </form>,
  );
  await user.click(screen.getByText('Trigger'));
  await user.click(screen.getByText('Reply'));
  await user.click(screen.getByText('Send'));
  expect(screen.queryByText('Send')).toBeNull();
  expect(document.activeElement).toBe(screen.getByText('Reply'));
  expect(onSubmit).not.toHaveBeenCalled();
});

test('a question asked by a pick gives the focus back to the trigger, though what was picked is gone', async () => {
  const user = userEvent.setup();
  render(<Menu onPick={confirmDelete} />);
  await user.click(screen.getByText('Trigger'));
  await user.click(screen.getByText('Pick'));
  await user.click(await screen.findByText('Cancel'));
  expect(document.activeElement).toBe(screen.getByText('Trigger'));
});
