/*
 * Drives the hook through two saves whose answers the test hands out itself, so that switches can
 * be changed while the first save is still pending. The mocked read returns `stored`, which moves
 * on only when the first save succeeds. What the hook shows and what it sends are checked
 * separately, because the two differ while a save is on its way.
 */
import { act, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { ServiceResult } from '#core/records/result.ts';
import { DEFAULT_NOTIFICATION_PREFERENCES } from '#core/records/settings.ts';
import { getNotificationPreferences, saveNotificationPreferences } from '#core/services/preferences.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { usePreferences } from './usePreferences.ts';

// Vitest lifts this above the imports, so the hook gets the same two mocks as the test.
vi.mock('#core/services/preferences.ts', () => ({
  getNotificationPreferences: vi.fn(),
  saveNotificationPreferences: vi.fn(),
}));

// The first save carries weekly on and daily off. Weekly goes off and daily on before the answer,
// so [true, false] must show with either answer, and the second save must send just that.
test.each([true, false])('what is switched during a save stays, whether that succeeds (%s)', async (success) => {
  let stored = DEFAULT_NOTIFICATION_PREFERENCES;
  vi.mocked(getNotificationPreferences).mockImplementation(async () => ({ success: true, ...stored }));
  const answers: ((answer: ServiceResult) => void)[] = [];
  const send = vi.mocked(saveNotificationPreferences).mockReset();
  send.mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  const { result } = renderHookInApp(() => usePreferences(true, () => {}));
  await waitFor(() => expect(result.current.data).toBeDefined());

  const change = (choice: Partial<typeof stored>) => act(() => result.current.change(choice));
  const summaries = () => [result.current.data!.dailySummary, result.current.data!.weeklySummary];
  change({ weeklySummary: true });
  act(() => void result.current.save());
  change({ weeklySummary: false });
  change({ dailySummary: true });
  expect(summaries()).toEqual([true, false]);

  await waitFor(() => expect(send).toHaveBeenCalledOnce());
  expect(send.mock.lastCall![0]).toMatchObject({ dailySummary: false, weeklySummary: true });
  if (success) stored = send.mock.lastCall![0];
  await act(async () => answers[0]!({ success }));
  await waitFor(() => expect(result.current.isSaving).toBe(false));
  expect(summaries()).toEqual([true, false]);

  act(() => void result.current.save());
  await waitFor(() => expect(send).toHaveBeenCalledTimes(2));
  expect(send.mock.lastCall![0]).toMatchObject({ dailySummary: true, weeklySummary: false });
  await act(async () => answers[1]!({ success: true })); // the next case waits for its turn
});
