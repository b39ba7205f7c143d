import { act, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { MemoryRouter } from 'react-router';
import { expect, test, vi } from 'vitest';
import type { UserData } from '#core/records/person.ts';
import { markOnboardingSeen } from '#core/services/onboarding.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import type { DialogPropsByName } from '../dialogs.ts';
import { Onboarding } from './Onboarding.tsx';

vi.mock('#core/services/onboarding.ts', () => ({ markOnboardingSeen: vi.fn() }));
vi.mock('../dialogs.ts', () => ({
  dialogs: {
    welcome: async () => ({
      default: ({ isOpen, onClose, onStartTour }: DialogPropsByName['welcome']) =>
        isOpen && (
          <>
            <button onClick={onClose}>Explore</button>
            <button onClick={onStartTour}>Show me</button>
          </>
        ),
    }),
    tour: async () => ({
      default: ({ onFinish }: DialogPropsByName['tour']) => <button onClick={onFinish}>Done</button>,
    }),
  },
}));

async function visit(path: string, onboarded_at: string | null = null) {
  const store = createAppStore({ userData: { user_id: 1, onboarded_at } as UserData });
  await act(async () =>
    render(
      <MemoryRouter initialEntries={[path]}>
        <StoreProvider store={store}>
          <Onboarding />
        </StoreProvider>
      </MemoryRouter>,
    ),
  );
  return store;
}

test.each([['Explore'], ['Show me', 'Done']])('somebody new is greeted, and led on after "%s"', async (...buttons) => {
  vi.spyOn(console, 'error').mockReturnValue();
  vi.mocked(markOnboardingSeen).mockResolvedValue({ success: false, error: 'offline' });
  const store = await visit('/home');
  let knownAtLoad: unknown;
  const assign = vi.spyOn(location, 'assign').mockImplementation(() => {
    knownAtLoad = store.now().userData?.onboarded_at;
  });
  for (const name of buttons) await userEvent.click(await screen.findByText(name));
  expect(assign).toHaveBeenCalledExactlyOnceWith('/setup');
  expect(knownAtLoad).toBeTruthy();
  expect(console.error).toHaveBeenCalledWith('Failed to mark onboarding as seen:', 'offline');
  expect(screen.queryByRole('button')).toBeNull();
});

test.each<[string, string?]>([['/home', '2026-03-05'], ['/settings'], ['/welcome'], ['/login']])(
  'nobody is greeted at %s %s',
  async (path, onboardedAt) => {
    await visit(path, onboardedAt);
    expect(screen.queryByRole('button')).toBeNull();
  },
);
