import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { AppState } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { TaskProjectDialog } from './TaskProjectDialog.tsx';

vi.mock('#components/tasks/frame/TaskProjectModal.tsx', () => ({
  TaskProjectModal: ({ isOpen, onClose }: { readonly isOpen: boolean; readonly onClose: () => void }) =>
    isOpen && <button onClick={onClose}>Close</button>,
}));

const view = { type: 'task', id: 'a1', position: 'standalone' } as const;

test.each<[string, Partial<AppState>, isOpen: boolean, after: Partial<AppState>]>([
  ['a task', { editTaskId: 'a1' }, true, {}],
  ['a task of a project', { editTaskId: 'a1', editProjectId: 'p1' }, true, { currentView: undefined }],
  ['the task that is open already', { editTaskId: 'a1', currentView: view }, false, { currentView: view }],
  [
    'a task whose view hides with the chats',
    { editTaskId: 'a1', currentView: { ...view, position: 'attached' } },
    true,
    {},
  ],
  ['a project', { editProjectId: 'p1' }, true, {}],
])('editing %s', async (_, state, isOpen, after) => {
  const { store, user } = renderInApp(<TaskProjectDialog />, { state });
  await act(async () => undefined);
  expect(store.now()).toMatchObject(after);
  if (!isOpen) return expect(screen.queryByText('Close')).toBeNull();
  await user.click(await screen.findByText('Close'));
  return expect(store.now()).toMatchObject({ editTaskId: undefined, editProjectId: undefined });
});
