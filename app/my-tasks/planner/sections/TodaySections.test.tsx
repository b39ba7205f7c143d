/*
 * Renders the whole planner view with a mocked plan and a fixed clock, and checks what the today
 * part shows and in which order. `open` sets up both tests: it answers the planner request,
 * renders with the given tasks and commitments, and waits until the answer has arrived.
 */
import { act, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { TaskPages } from '#components/tasks/browse/useTaskPages.ts';
import type { Commitment } from '#core/records/planning.ts';
import type { Task } from '#core/records/task.ts';
import { getPlanner } from '#core/services/planner.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCommitment } from '#testing/samples/commitment.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { PlannerView } from '../PlannerView.tsx';

vi.mock('#core/services/planner.ts');
// The module is imported inside the factory because `vi.mock` is hoisted above the imports of this
// file.
vi.mock('#core/session/inOwnTurn.ts', async () => ({ inOwnTurn: (await import('#core/lib/inTurn.ts')).inTurn }));

const today = '2026-11-12';
// Noon keeps the date away from midnight. Only the date is mocked, as no fake timers are switched
// on, so waiting still works.
beforeEach(() => vi.setSystemTime(new Date(`${today}T12:00:00`)));

async function open(tasks: readonly Task[], openCommitments: readonly Commitment[] | undefined) {
  // One task is planned for today and commitment 4 for tomorrow. Both must be missing from the
  // lists of what still wants attention.
  const plan = { [today]: [{ id: 'planned' }], '2026-11-13': [{ id: 'commitment_4' }] };
  vi.mocked(getPlanner).mockResolvedValue({ success: true, plan, blocks: {}, leads: [] });
  const pages = { tasks, data: tasks, isLoading: false } as unknown as TaskPages;
  const state = { tasks, openCommitments, allowedFeatures: ['commitments'] as const };
  renderInApp(<PlannerView pages={pages} projectIds={[]} layout="planner" />, { state });
  // Lets the mocked answer resolve and React apply it before anything is asserted.
  await act(async () => {});
}

test('first what is planned, then the promises that are due, then why other tasks want attention', async () => {
  // These become commitments 1 to 4. The one without a day and the one due today are listed; 3 is
  // not due until tomorrow, and 4 is overdue but already planned. That gives the count of 2 below.
  const dues = [null, today, '2026-11-13', '2026-11-11'];
  const commitments = dues.map((due_date, at) => sampleCommitment({ id: at + 1, due_date }));
  await open([sampleTask({ id: 'planned', due_date: today }), sampleTask({ due_date: today })], commitments);
  const headings = [/^Planned for today \(1\)/, /^Commitments \(2\)/, /^Due Today \(1\)/].map((text) =>
    screen.getByText(text),
  );
  // 4 is the DOM's bit for "the other node follows", so this sorts the headings by their place in
  // the document. The order they were asked for must already be that order.
  const inOrder = headings.toSorted((one, other) => (one.compareDocumentPosition(other) & 4 ? -1 : 1));
  expect(headings).toEqual(inOrder);
  expect(screen.queryByText('All clear for today!')).toBeNull();
});

test('nothing is clear before the commitments are there', async () => {
  await open([], undefined);
  expect(screen.queryByText('All clear for today!')).toBeNull();
  await open([], []);
  // `getByText` throws when the text is missing, so it is the assertion itself.
  screen.getByText('All clear for today!');
});
