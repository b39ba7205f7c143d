/*
 * Checks how a pull request is summed up, named and merged. The plain functions come first, in
 * tables of inputs and expected results; then the badge is rendered in the app with its two
 * service calls mocked. Each badge test sets what the lookup answers before it renders, and sets
 * it again before a change of address or task, because the badge asks anew then. Merging runs
 * through the real confirmation dialog, so the tests find its buttons by role and name.
 */
import { act, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { PullRequest } from '#core/records/pullRequest.ts';
import { getPullRequest, mergePullRequest } from '#core/services/pullRequests.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { canBeMerged, describePullRequest, pullRequestDetails } from './describePullRequest.ts';
import { namePullRequest } from './namePullRequest.ts';
import { PrStatusBadge } from './PrStatusBadge.tsx';

// Vitest moves this call above the imports, so the badge and this file get the same two mocks.
vi.mock('#core/services/pullRequests.ts', () => ({ getPullRequest: vi.fn(), mergePullRequest: vi.fn() }));
const get = vi.mocked(getPullRequest);

const passed = { total: 3, success: 3, failure: 0, pending: 0 };
/**
 * Passes each condition for "ready" and for merging. The rows below change one or two fields of
 * it, so that a row shows which field decides.
 */
const READY: PullRequest = { state: 'open', mergeable_state: 'clean', reviews: { approved: 1 }, checks: passed };

// Rows with two reasons pin down which one is told: two failing checks win over requested changes,
// a draft over a pending check, and requested changes over "blocked". The two "open" rows show
// that text and merging are judged apart: without reviews it can be merged though it isn't called
// ready, while checks that lack a failure count rule merging out.
test.each<[expected: string, mergeable: boolean, state: PullRequest]>([
  ['ready', true, READY],
  ['merged', false, { ...READY, state: 'closed', merged: true }],
  ['closed', false, { ...READY, state: 'closed' }],
  ['1 check failing', false, { ...READY, checks: { ...passed, failure: 1 } }],
  ['2 checks failing', false, { ...READY, reviews: { changes_requested: 1 }, checks: { ...passed, failure: 2 } }],
  ['draft', false, { ...READY, draft: true, checks: { ...passed, pending: 1 } }],
  ['checks running', false, { ...READY, checks: { ...passed, pending: 1 } }],
  ['changes requested', false, { ...READY, mergeable_state: 'blocked', reviews: { changes_requested: 1 } }],
  ['dirty', false, { ...READY, mergeable_state: 'dirty' }],
  ['open', true, { ...READY, reviews: null }],
  ['open', false, { state: 'open', checks: { total: 1, pending: 0 } }],
])('says "%s"; can be merged: %s', (text, mergeable, state) => {
  expect(describePullRequest(state).text).toBe(text);
  expect(canBeMerged(state)).toBe(mergeable);
});

// The first address has more after the number, which is dropped. The last has no "/pull/" part, so
// it comes back as it was.
test.each([
  ['https://code.example/tallow/shop/pull/4/files', 'tallow/shop #4'],
  ['https://git.example/shop/pull/214', 'shop #214'],
  ['https://git.example/4', 'https://git.example/4'],
])('names %s', (address, name) => expect(namePullRequest(address)).toBe(name));

test('tells the details, each on a line', () => {
  // READY has neither requested changes nor comments; counts that are absent are written as 0.
  expect(pullRequestDetails({ ...READY, draft: true })).toBe(
    'state: open (draft)\nmergeable: clean\nchecks: 3 pass / 0 fail / 0 pending\nreviews: 1✅ / 0🔄 / 0💬',
  );
  // With nothing known, no line is left to join.
  expect(pullRequestDetails({})).toBe('');
});

const badge = (taskId: string) => <PrStatusBadge taskId={taskId} address="https://code.example/tallow/shop/pull/4" />;
const FOUND = { success: true, enabled: true, has_pr: true, parsed: true, status: READY } as const;

test('an owner merges a pull request once that is confirmed, and tries again after a refusal', async () => {
  get.mockResolvedValue(FOUND);
  // The refusal brings no message, so the badge has to fall back to its own words, "Merge failed".
  vi.mocked(mergePullRequest).mockResolvedValueOnce({ success: false }).mockResolvedValueOnce({ success: true });
  const { user } = renderInApp(badge('t1'));
  // Finds the button anew each time, since it reads "merging…" while a merge is under way and gets
  // its name back only after that.
  const merge = async (answer: string) => {
    await user.click(await screen.findByRole('button', { name: 'merge' }));
    const question = await screen.findByRole('alertdialog', { name: 'Merge tallow/shop #4?' });
    await user.click(within(question).getByRole('button', { name: answer }));
  };
  await merge('Cancel');
  expect(mergePullRequest).not.toHaveBeenCalled();
  await merge('Merge');
  expect((await screen.findByRole('alert')).textContent).toBe('Merge failed');
  await merge('Merge');
  // The lookup would still answer with READY, so this text can only come from the change that the
  // badge makes to its own data.
  await screen.findByText('merged');
  expect(screen.queryByRole('button')).toBeNull();
  expect(screen.queryByRole('alert')).toBeNull();
});

test('others see its state alone, also that of the next one, and nobody one that cannot be read', async () => {
  get.mockResolvedValue(FOUND);
  // READY can be merged, so it is the role alone that keeps the button away here.
  const userData = sampleUserData({ role: 'user', companyUser: { user_role: 'user' } });
  const { rerender } = renderInApp(badge('t1'), { state: { userData } });
  await screen.findByText('ready');
  expect(screen.queryByRole('button')).toBeNull();

  get.mockResolvedValue({ ...FOUND, status: { ...READY, draft: true } });
  // The task stays the same and only the address differs, which must be enough for the badge to
  // ask again and drop "ready".
  const next = <PrStatusBadge taskId="t1" address="https://code.example/tallow/shop/pull/5" />;
  await act(async () => rerender(next));
  expect(screen.queryByText('ready')).toBeNull();
  expect(screen.getByText('draft')).toBeTruthy();

  get.mockResolvedValue({ ...FOUND, parsed: false });
  await act(async () => rerender(badge('t2')));
  // The second argument is the abort signal of the request, which the test leaves open.
  expect(get).toHaveBeenLastCalledWith('t2', expect.anything());
  expect(screen.queryByText('draft')).toBeNull();
});
