import { screen } from '@testing-library/react';
import { type UserEvent } from '@testing-library/user-event';
import { beforeAll, expect, test } from 'vitest';
import { address, renderInApp } from '#testing/renderInApp.tsx';
import { preload } from '#ui/loading/onDemand.tsx';
import { menus } from './menus.ts';
import { NavGroupDropdown } from './NavGroupDropdown.tsx';
import { navigationFor } from './navigationFor.ts';

const [finances] = navigationFor('admin', []).groups;

beforeAll(() => preload(menus.navGroup));

const trigger = () => screen.getByRole('link', { name: 'Finances' });
const isShown = () => screen.queryByRole('menuitem', { name: 'Invoices' }) !== null;

test.each<[string, (user: UserEvent) => Promise<void>, string, boolean]>([
  ['the mouse over it shows the pages', (user) => user.hover(trigger()), '/', true],
  [
    'the mouse elsewhere hides them',
    async (user) => {
      await user.hover(trigger());
      await user.hover(screen.getByText('Elsewhere'));
    },
    '/',
    false,
  ],
  ['a click leads to the main page', (user) => user.click(trigger()), '/finances', false],
  ['a tap shows the pages', (user) => user.pointer({ keys: '[TouchA]', target: trigger() }), '/', true],
  ['Enter shows them', (user) => user.keyboard('{Tab}{Enter}'), '/', true],
  [
    'the arrow as well, and on to the next',
    (user) => user.keyboard('{Tab}{ArrowDown}{ArrowDown}{Enter}'),
    '/invoices',
    false,
  ],
  ['Escape hides them', (user) => user.keyboard('{Tab}{Enter}{Escape}'), '/', false],
])('%s', async (_, act, path, shows) => {
  localStorage.clear();
  const { user } = renderInApp(
    <>
      <NavGroupDropdown group={finances!} />
      <p>Elsewhere</p>
    </>,
  );
  await act(user);
  expect(address()).toBe(path);
  expect(isShown()).toBe(shows);
});
