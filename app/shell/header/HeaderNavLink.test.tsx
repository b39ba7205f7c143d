import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { MemoryRouter, useLocation } from 'react-router';
import { expect, test } from 'vitest';
import { createAppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { HeaderNavLink } from './HeaderNavLink.tsx';

function Here() {
  const { pathname, search } = useLocation();
  return <output>{pathname + search}</output>;
}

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
  const store = createAppStore({ editTaskId: 'task-1' });
  render(
    <StoreProvider store={store}>
      <MemoryRouter initialEntries={[from]}>
        <HeaderNavLink href={href}>Go</HeaderNavLink>
        <Here />
      </MemoryRouter>
    </StoreProvider>,
  );
  await userEvent.click(screen.getByText('Go'));
  expect(screen.getByRole('status').textContent).toBe(to);
  expect(store.now().editTaskId).toBeUndefined();
});
