import { afterEach, expect, test, vi } from 'vitest';
import { formatLastSeen } from './formatLastSeen.ts';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

test.each([
  ['2026-11-12 11:55:01', 'Active now'],
  ['2026-11-12 11:55:00', 'Last seen 5 minutes ago'],
  ['2026-11-12T09:00:00.000000Z', 'Last seen 3 hours ago'],
  ['2026-11-12 12:30:00', 'Active now'],
  ['2024-11-10', 'Last seen 2 years ago'],
  ['yesterday', undefined],
  ['', undefined],
  [null, undefined],
])('%s, seen from New York, is %s', (lastActiveAt, label) => {
  vi.stubEnv('TZ', 'America/New_York');
  vi.useFakeTimers({ now: new Date('2026-11-12T12:00:00Z') });
  expect(formatLastSeen(lastActiveAt)).toBe(label);
});
