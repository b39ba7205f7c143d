import { expect, test } from 'vitest';
import { DEFAULT_NOTIFICATION_PREFERENCES, notificationOverrides, notificationPreferences } from './settings.ts';

test('what an answer leaves out of the notifications is as usual; a channel that it leaves out is off', () => {
  const read = (sent: object) => notificationPreferences.read(sent, () => {}, '');
  expect(read({})).toMatchObject(DEFAULT_NOTIFICATION_PREFERENCES);
  expect(read({ mentioned: { push: true }, weeklySummary: 1 })).toMatchObject({
    ...DEFAULT_NOTIFICATION_PREFERENCES,
    mentioned: { push: true, email: false },
    weeklySummary: true,
  });
});

test('an override without its list of projects still counts', () => {
  const read = notificationOverrides.read({ taskAdded: { count: '2' } }, () => {}, '');
  expect(read).toMatchObject({ taskAdded: { count: 2, projects: [] } });
});
