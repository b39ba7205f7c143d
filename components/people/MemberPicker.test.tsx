import { screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { MemberPicker } from './MemberPicker.tsx';

const GROUPS = {
  'Project Users': [],
  'Other Users': [
    { id: 1, name: 'Theo Okafor' },
    { id: 2, name: 'Mara Lindqvist' },
  ],
  'Guest Users': [{ id: 3, name: 'Grace Fennimore' }],
};

const onSelectItem = vi.fn();
const onCloseDialog = vi.fn();

function Picker({ checked }: { readonly checked?: number | readonly string[] }) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <MemberPicker
      users={GROUPS}
      checked={checked}
      multiSelect={typeof checked === 'object'}
      emptyLabel="All Users"
      visible={isOpen}
      setVisible={setIsOpen}
      onSelectItem={onSelectItem}
    />
  );
}

async function open(checked?: number | readonly string[]) {
  const { user } = renderInApp(
    <Dialog name="Task" onClose={onCloseDialog}>
      <Picker checked={checked} />
    </Dialog>,
  );
  await user.click(trigger());
  await vi.waitFor(() => expect(document.activeElement).toBe(search()));
  return user;
}

const trigger = () => screen.getByRole('button', { name: 'Add member' });
const search = () => screen.getByPlaceholderText<HTMLInputElement>('Search Member');
const options = () => screen.queryAllByRole('option').map((option) => option.textContent);

test('the keyboard finds and picks across groups, and Tab reaches the row for nobody', async () => {
  const user = await open();
  expect(screen.queryByText('Project Users')).toBeNull();
  await user.keyboard('{ArrowDown}{ArrowDown}{ArrowDown}{Enter}mara{Enter}');
  expect(screen.queryByText('Guest Users')).toBeNull();
  await user.keyboard('x{ArrowDown}{Enter}');
  expect(options()).toEqual([]);
  await user.tab();
  await user.tab();
  await user.keyboard('{Enter}');
  expect(onSelectItem.mock.calls).toEqual([[GROUPS['Guest Users'][0]], [GROUPS['Other Users'][1]], [undefined]]);
});

test('the search text outlives the list, unless Escape closes it, which leaves the dialog open', async () => {
  const user = await open();
  await user.keyboard('grace');
  await user.click(screen.getByRole('button', { name: 'Close' }));
  await user.click(trigger());
  expect(search().value).toBe('grace');
  await user.keyboard('theo'); // before the field has the focus
  expect(search().value).toBe('theo');
  await user.type(search(), '{Escape}');
  expect(document.activeElement).toBe(trigger());
  expect(onCloseDialog).not.toHaveBeenCalled();
  await user.keyboard('{Enter}');
  expect(search().value).toBe('');
});

test.each([
  ['one', 2, ['Mara Lindqvist']],
  ['several', ['1', '3'], ['Theo Okafor', 'Grace Fennimore']],
])('%s can be ticked', async (_, checked, ticked) => {
  await open(checked);
  expect(screen.getAllByRole('option', { selected: true }).map((option) => option.textContent)).toEqual(
    ticked.map((name) => expect.stringContaining(name)),
  );
});
