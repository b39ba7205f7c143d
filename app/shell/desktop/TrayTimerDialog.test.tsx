import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { raisePageEvent } from '#core/navigation/pageEvents.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { TrayTimerDialog } from './TrayTimerDialog.tsx';

vi.mock('#components/timers/add/AddTimerModal.tsx', () => ({
  AddTimerModal: ({ isOpen }: { readonly isOpen: boolean }) => isOpen && <p>Add Timer</p>,
}));

test.each([
  ['without a dialog for new tasks, the tray leads to that for a timer', false, 'timer'],
  ['with one, which the header opens, it leads to nothing else', true, undefined],
])('%s', async (_, hasNewTask, drawer) => {
  const { store } = renderInApp(<TrayTimerDialog />, { places: { hasDialog: () => hasNewTask } });
  act(() => raisePageEvent('menu-bar-new-task'));
  expect(store.now().openDrawer).toBe(drawer);
  if (hasNewTask) expect(screen.queryByText('Add Timer')).toBeNull();
  else await screen.findByText('Add Timer');
});
