import { act, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import { markOnboardingSeen } from '#core/services/onboarding.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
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
  const { store } = renderInApp(<Onboarding />, { path, state: { userData: sampleUserData({ onboarded_at }) } });
  await act(async () => undefined);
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
