import { act, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import type { ViewPropsByType } from '../views.ts';
import { OpenView } from './OpenView.tsx';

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
  const chats = [
    { id: 1, task_id: 't1', title: 'Sign the lease' },
    { id: 't2', title: 'Paint the hall' },
  ];
  const { store, container } = renderInApp(<OpenView position="standalone" />, { state: { chats } });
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
