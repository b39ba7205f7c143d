import { act, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import { createAppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import type { ViewPropsByType } from '../views.ts';
import { StandaloneView } from './StandaloneView.tsx';

vi.mock('#core/errors/reportBrokenArea.ts', () => ({ reportBrokenArea: vi.fn() }));
vi.mock('../views.ts', () => ({
  views: {
    task: async () => ({
      default: ({ taskId, taskInfo }: ViewPropsByType['task']) => `Task ${taskId}: ${taskInfo?.title}`,
    }),
    project: async () => ({
      default() {
        throw new Error('boom');
      },
    }),
  },
}));

test('shows what is open over the page, and closes what breaks', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const store = createAppStore({
    chats: [
      { id: 1, task_id: 't1', title: 'Sign the lease' },
      { id: 't2', title: 'Paint the hall' },
    ],
  });
  const { container } = render(
    <StoreProvider store={store}>
      <StandaloneView />
    </StoreProvider>,
  );
  act(() => store.openView('task', 't1'));
  await screen.findByText('Task t1: Sign the lease');
  act(() => store.openView('task', 't2'));
  await screen.findByText('Task t2: Paint the hall');
  for (const [type, position] of [
    ['invoice', 'standalone'],
    ['task', 'attached'],
  ] as const) {
    act(() => store.openView(type, 't2', position));
    expect(container.textContent).toBe('');
  }

  act(() => store.openView('project', 'p1'));
  await screen.findByText("This chat couldn't open");
  await userEvent.click(screen.getByRole('button', { name: 'Close' }));
  expect(store.now().currentView).toBeUndefined();
});
