import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { raisePageEvent } from '#core/navigation/pageEvents.ts';
import { PlacesContext } from '#core/navigation/usePlaces.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { TrayTimerDialog } from './TrayTimerDialog.tsx';

vi.mock('#components/timers/add/AddTimerModal.tsx', () => ({
  AddTimerModal: ({ isOpen }: { readonly isOpen: boolean }) => isOpen && <p>Add Timer</p>,
}));

test.each([
  ['without a dialog for new tasks, the tray leads to that for a timer', false, 'timer'],
  ['with one, which the header opens, it leads to nothing else', true, undefined],
])('%s', async (_, hasNewTask, drawer) => {
  const store = createAppStore();
  const yes = () => true;
  const places = { hasPage: yes, hasView: yes, hasDrawer: yes, hasDialog: () => hasNewTask };
  render(
    <PlacesContext value={places}>
      <StoreProvider store={store}>
        <TrayTimerDialog />
      </StoreProvider>
    </PlacesContext>,
  );
  act(() => raisePageEvent('menu-bar-new-task'));
  expect(store.now().openDrawer).toBe(drawer);
  if (hasNewTask) expect(screen.queryByText('Add Timer')).toBeNull();
  else await screen.findByText('Add Timer');
});
