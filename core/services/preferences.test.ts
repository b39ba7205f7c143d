/*
 * Reads preferences from a stubbed `fetch`, saves them with one change and inspects the body of
 * the last request. Each test gets a fresh session and an emptied mock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { DEFAULT_NOTIFICATION_PREFERENCES } from '../records/settings.ts';
import { endSession, startSession } from '../session/session.ts';
import { getNotificationPreferences, saveNotificationPreferences } from './preferences.ts';

const server = vi.fn<typeof fetch>();
beforeEach(() => {
  vi.stubGlobal('fetch', server.mockReset());
  startSession(sampleUserData());
});
afterEach(() => {
  endSession();
  vi.unstubAllGlobals();
});

test('what the server had not stored of the notifications is saved as it was shown, or one switch turns off all others', async () => {
  // A new Response for each call, as a body can be read only once.
  server.mockImplementation(async () => Response.json({ taskClosed: { push: true } }));
  const shown = await getNotificationPreferences();
  if (!shown.success) return expect.unreachable();
  // `shown` still carries `success` from the answer; the save has to strip it, or the comparison
  // fails.
  await saveNotificationPreferences({ ...shown, weeklySummary: true });
  // The stored { push: true } goes back with `email: false` filled in.
  expect(JSON.parse(String(server.mock.lastCall![1]!.body))).toEqual({
    ...DEFAULT_NOTIFICATION_PREFERENCES,
    taskClosed: { push: true, email: false },
    weeklySummary: true,
  });
});
