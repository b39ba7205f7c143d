import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useRef, useState } from 'react';
import { expect, test } from 'vitest';
import { Dialog } from '#core/feedback/Dialog.tsx';
import { Dropdown } from './Dropdown.tsx';

function Menu({ isSticky }: { readonly isSticky?: boolean }) {
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  return (
    <>
      <button ref={trigger} onClick={() => setIsOpen(!isOpen)}>
        Trigger
      </button>
      <Dropdown isOpen={isOpen} trigger={trigger} onClose={() => setIsOpen(false)} isSticky={isSticky}>
        <button onClick={() => setIsOpen(false)}>Pick</button>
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

test('in a dialog it lies inside, and Escape closes it alone', async () => {
  const user = userEvent.setup();
  render(
    <Dialog name="Task" onClose={() => expect.fail('the dialog closed')}>
      <Menu />
    </Dialog>,
  );
  await user.click(screen.getByText('Trigger'));
  expect(screen.getByRole('dialog').contains(screen.getByText('Pick'))).toBe(true);
  await user.keyboard('{Escape}');
  expect(screen.queryByText('Pick')).toBeNull();
});
