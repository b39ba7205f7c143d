import { fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { Ellipsis } from 'lucide-react';
import { expect, test, vi } from 'vitest';
import { address, renderInApp } from '#testing/renderInApp.tsx';
import { MenuButton, type MenuEntries } from './MenuButton.tsx';

const onPick = vi.fn();
const entry = (label: string) => ({ label, onPick: () => onPick(label) });
const draw = (entries: MenuEntries) => <MenuButton Icon={Ellipsis} label="Actions" subject="2043" entries={entries} />;
const button = () => screen.getByRole('button', { name: 'Actions: 2043' });

test.each<[string, MenuEntries, string]>([
  ['between entries', [entry('a'), 'rule', entry('b')], 'a-b'],
  ['not at either end', ['rule', entry('a'), entry('b'), 'rule'], 'ab'],
  ['not beside what is not offered', [false, 'rule', entry('a'), 'rule', false, 'rule', entry('b')], 'a-b'],
])('a rule stands %s', (_, entries, expected) => {
  render(draw(entries));
  fireEvent.click(button());
  const drawn = [...screen.getByRole('menu').children].map((one) => (one.tagName === 'HR' ? '-' : one.textContent));
  expect(drawn.join('')).toBe(expected);
});

test('where nothing is offered there is no button', () => {
  render(draw([false, 'rule']));
  expect(screen.queryByRole('button')).toBeNull();
});

test('the key that opens a menu picks nothing while it is held, and begins at what holds now', async () => {
  renderInApp(draw([entry('Open'), { ...entry('Sent'), isCurrent: true }]));
  await userEvent.tab();
  await userEvent.keyboard('{Enter>4/}');
  expect(document.activeElement).toBe(screen.getByRole('menuitem', { name: 'Sent' }));
  expect(onPick).not.toHaveBeenCalled();
});

test('by keyboard: letters and arrow keys lead on, what is refused says why, and the focus returns to the button', async () => {
  const onRow = vi.fn();
  const row = { onClick: onRow };
  renderInApp(
    <div {...row}>
      {draw([entry('Edit'), { ...entry('Reopen'), refusal: 'It is paid.' }, { label: 'Its client', to: '/clients/7' }])}
    </div>,
  );
  await userEvent.tab();
  await userEvent.keyboard('{Enter}r{Enter}');
  expect(document.activeElement).toBe(screen.getByRole('menuitem', { name: 'Reopen It is paid.' }));
  expect(onPick).not.toHaveBeenCalled();

  await userEvent.keyboard('{ArrowUp}{Enter}');
  expect(onPick).toHaveBeenCalledExactlyOnceWith('Edit');
  expect(document.activeElement).toBe(button());
  await userEvent.keyboard('{Enter}{End}{Enter}');
  expect(address()).toBe('/clients/7');
  expect(screen.queryByRole('menu')).toBeNull();
  expect(onRow).not.toHaveBeenCalled();
});
