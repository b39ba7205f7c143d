import { screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { createClient } from '#core/services/clients.ts';
import { createProject } from '#core/services/projects.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleClient } from '#testing/samples/client.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleStatus } from '#testing/samples/task.ts';
import AddProjectModal from './AddProjectModal.tsx';

vi.mock('#core/services/clients.ts', () => ({
  createClient: vi.fn(),
  loadClients: async () => ({ success: false }),
}));
vi.mock('#core/services/projects.ts', () => ({ createProject: vi.fn() }));
vi.mock('#core/vault/initializeNewVault.ts', () => ({ initializeNewVault: async () => ({ success: false }) }));

const steps = { onClose: vi.fn(), goToNewProject: vi.fn(), onImportMany: vi.fn() };
const birch = sampleClient({ id: 'c9', name: 'Birch', client_company_id: null, color: 'teal' });
const harbour = sampleClient({ id: 'c8', name: 'Harbour' });
const statusLists = ['open', 'doing'].map((value) => sampleStatus({ value, title: value }));

beforeEach(() => {
  vi.clearAllMocks();
  vi.mocked(createProject).mockImplementation(async ({ id, client_id }) => ({
    success: true,
    projects: sampleProject({ id, client_id: client_id || null }),
    project_users: [],
  }));
});

function open(state: Parameters<typeof renderInApp>[1] = {}) {
  return renderInApp(<AddProjectModal isOpen {...steps} />, {
    state: { clients: [birch], statusLists, ...state.state },
  });
}

test('the only client is chosen at first; what is typed is not lost unasked, a switch is', async () => {
  const { user } = open();
  screen.getByText('Birch');
  await user.click(screen.getByLabelText('When a task is deleted'));
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  expect(steps.onClose).toHaveBeenCalledOnce();

  await user.type(screen.getByLabelText('Name'), 'Pier');
  await user.click(screen.getByRole('button', { name: 'Or import many at once…' }));
  await user.click(await screen.findByRole('button', { name: 'Keep editing' }));
  expect(steps.onImportMany).not.toHaveBeenCalled();
  await user.click(screen.getByRole('button', { name: 'Or import many at once…' }));
  await user.click(await screen.findByRole('button', { name: 'Discard changes' }));
  expect(steps.onImportMany).toHaveBeenCalledOnce();
});

test('a member creates a project that allows some statuses, and finds it among the others of its client', async () => {
  const userData = sampleUserData({ role: 'user' });
  const { user, store } = open({ state: { userData, clients: [harbour, birch] } });
  expect(screen.queryByText('Notification Setting')).toBeNull();
  for (const name of ['doing', 'open']) await user.click(screen.getByRole('button', { name }));
  await user.click(screen.getByRole('button', { name: 'Create' }));
  await screen.findByText('The client field is required.');
  await user.click(screen.getByRole('combobox', { name: 'Client' }));
  await user.click(await screen.findByRole('option', { name: 'Birch' }));
  await user.click(screen.getByRole('button', { name: 'Create' }));
  await waitFor(() => expect(steps.onClose).toHaveBeenCalled());

  const sent = vi.mocked(createProject).mock.calls.map(([project]) => project);
  expect(sent).toMatchObject([{ client_id: 'c9', client_company_id: '', status_list: 'doing,open', users: [] }]);
  expect(Object.values(sent[0]!.notifications)).toEqual(Array(11).fill(true));
  expect(steps.goToNewProject).toHaveBeenCalledExactlyOnceWith(sent[0]!.id);
  expect(store.now().projects).toMatchObject([{ id: sent[0]!.id, client_name: 'Birch', client_color: 'teal' }]);
});

test.each([
  ['gets that one, not the client that was chosen at first', true, [[{ client_id: 'c7' }]]],
  ['is not created when that one is refused', false, []],
])('a project that is created while its new client still is %s', async (_, isTaken, expected) => {
  const { user } = open();
  let answer: (made: Awaited<ReturnType<typeof createClient>>) => void = () => undefined;
  vi.mocked(createClient).mockReturnValue(new Promise((resolve) => (answer = resolve)));
  await user.click(screen.getByRole('combobox', { name: 'Client' }));
  await user.keyboard('Pier Trust{Enter}');
  await user.click(screen.getByRole('button', { name: 'Create' }));
  expect(createProject).not.toHaveBeenCalled();
  if (isTaken) {
    answer({ success: true, clients: sampleClient({ id: 'c7', name: 'Pier Trust' }) });
    await waitFor(() => expect(steps.onClose).toHaveBeenCalled());
  } else {
    answer({ success: false, status: 422, message: 'Too long.' });
    await screen.findByText('The client was not created.');
  }
  expect(vi.mocked(createProject).mock.calls).toMatchObject(expected);
});
