import { expect, test } from 'vitest';
import { placesFor } from './places.ts';

test.each([
  ['/days', 'admin', true],
  ['/days', 'user', false],
  ['/daily-report', 'user', true],
  ['/settings', 'guest_user', true],
  ['/settings?tab=company', 'admin', true],
  ['/settings?tab=company', 'user', false],
  ['/settings?tab=nothing', 'admin', false],
  ['/reset-password/token', undefined, true],
  ['/reset-password', undefined, false],
  ['/nowhere', 'admin', false],
] as const)('%s for %s: %s', (path, role, isThere) => {
  expect(placesFor(role).hasPage(path)).toBe(isThere);
});
