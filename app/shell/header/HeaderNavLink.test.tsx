import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { address, renderInApp } from '#testing/renderInApp.tsx';
import { HeaderNavLink } from './HeaderNavLink.tsx';

test.each([
  ['/projects', '/projects?id=12&tab=tasks', '/home', '/projects?id=12&tab=tasks'],
  ['/projects', '/projects?id=12&tab=tasks', '/projects?id=12&tab=tasks', '/projects'],
  ['/projects', '/projects?id=12&tab=on+hold', '/projects?id=12&tab=on%20hold&task_id=7&chat=open', '/projects'],
  ['/projects', '/projects?id=12', '/projects?id=7', '/projects?id=12'],
  ['/projects', '/projects?', '/home', '/projects'],
  ['/projects', null, '/home', '/projects'],
  ['/projects', '//elsewhere.test', '/home', '/projects'],
  ['/clients', '/projects?id=12', '/home', '/clients'],
])('%s, with %s remembered, leads from %s to %s', async (href, remembered, from, to) => {
  if (remembered) localStorage.setItem('lastProjectURL', remembered);
  else localStorage.removeItem('lastProjectURL');
  const link = <HeaderNavLink href={href}>Go</HeaderNavLink>;
  const { store, user } = renderInApp(link, { path: from, state: { editTaskId: 'task-1' } });
  await user.click(screen.getByText('Go'));
  expect(address()).toBe(to);
  expect(store.now().editTaskId).toBeUndefined();
});
