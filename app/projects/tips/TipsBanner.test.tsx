/*
 * Tests which tip the banner shows for a given day, person and set of features, and what
 * dismissing does. Each case sets the date through show and reads back the id of the visible tip
 * through shown.
 */
import { screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { AppState } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { PROJECT_TIPS } from './projectTips.ts';
import { TipsBanner } from './TipsBanner.tsx';

const DAY = 86_400_000;
const { companyUser } = sampleUserData();
const guest = {
  ...sampleUserData(),
  role: 'guest_user',
  companyUser: { ...companyUser, user_role: 'guest_user' },
} as const;
const member = { ...sampleUserData(), role: 'user', companyUser: { ...companyUser, user_role: 'user' } } as const;

beforeEach(() => localStorage.clear());

/**
 * Only Date is faked. Real timers keep running, so clicks and rendering don't hang.
 */
function show(day: number, userData = sampleUserData(), state: Partial<AppState> = {}) {
  vi.useFakeTimers({ now: day * DAY, toFake: ['Date'] });
  return renderInApp(<TipsBanner />, { state: { userData, ...state } });
}
/**
 * An aside has the role complementary. Without a banner the query gives null, and the result is
 * undefined.
 */
const shown = () =>
  PROJECT_TIPS.find(({ text }) => screen.queryByRole('complementary')?.textContent.includes(text))?.id;

// Where the person is undefined, show falls back on sampleUserData(). On day 20,008 that person
// and the member get different tips, because the day counts through a list that depends on the
// role.
test.each([
  [20_008, member, 'vault-stop-emailing'],
  [20_009, member, 'commitments-handshake'],
  [20_009, guest, undefined],
  [20_008, undefined, 'contracts-6-types'],
  [20_014, undefined, 'default-contract-per-project'],
])('on day %i there is one tip for the person, and none for a guest', (day, userData, expected) => {
  show(day, userData);
  expect(shown()).toBe(expected);
});

test('a dismissed tip gives way to the first one left, also on the next visit, until none is left', async () => {
  // This isn't JSON, so it must be read as nothing dismissed and not break the banner.
  localStorage.setItem('dismissedTipIds', 'no list');
  const first = show(20_009, member);
  await first.user.click(screen.getByRole('button', { name: 'Dismiss this tip' }));
  expect(shown()).toBe('vault-stop-emailing');
  // Unmounting drops the state, so what the second banner knows of the first dismissal must come
  // from storage.
  first.unmount();
  const next = show(20_009, member);
  expect(shown()).toBe('vault-stop-emailing');
  await next.user.click(screen.getByRole('button', { name: 'Dismiss this tip' }));
  expect(shown()).toBeUndefined();
  expect(localStorage.getItem('dismissedTipIds')).toBe('["commitments-handshake","vault-stop-emailing"]');
});

// A tip for switching a feature on shows while that feature is missing from the list; other tips
// with a feature need it there. The tip of the day that fails this gives way to the first one
// left.
test.each([
  ['tells how to switch on what is off', 20_010, [], 'job-board-internal-upwork'],
  ['tells how to switch on what is on', 20_010, ['job-board'], 'contracts-6-types'],
  ['is about something that is off', 20_013, ['vault'], 'contracts-6-types'],
] as const)('a tip that %s', (_, day, allowedFeatures, expected) => {
  show(day, undefined, { allowedFeatures });
  expect(shown()).toBe(expected);
});
