/*
 * Checks the wording of due dates, then one row rendered on its own with spies for its actions.
 * The row test reads the whole text of the row at once, so its sample data is chosen to make each
 * part show up.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { now, serverNow } from '#core/lib/time.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { ME, sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import { dueLabel } from './dueLabel.ts';
import { FeedTaskRow } from './FeedTaskRow.tsx';

/**
 * Gives midnight of a day in the form that tasks store, not the bare day that the feed's actions
 * take.
 */
const dayIn = (days: number) => now().add(days, 'day').format('YYYY-MM-DD 00:00:00');

// Covers the edges of the wording: a zero date has no label, six days ahead is still "6d", and
// seven turns into a date.
test.each([
  ['0000-00-00 00:00:00', undefined],
  [dayIn(-3), { text: '-3d', isLate: true }],
  [dayIn(-1), { text: 'Yesterday', isLate: true }],
  [dayIn(0), { text: 'Today', isLate: false }],
  [dayIn(1), { text: 'Tomorrow', isLate: false }],
  [dayIn(6), { text: '6d', isLate: false }],
  [dayIn(7), { text: now().add(7, 'day').format('MMM D'), isLate: false }],
])('due %s', (due, label) => expect(dueLabel(due)).toEqual(label));

test('a row tells the others on its task, and its buttons leave the focus where it is', async () => {
  const people = [ME, 2, 3, 4].map((id) => sampleCompanyUser({ id, name: `Person ${id}` }));
  const actions = {
    focus: vi.fn(),
    open: vi.fn(),
    select: vi.fn(),
    plan: vi.fn(),
    advance: vi.fn(),
    toggleLater: vi.fn(),
  };
  // Twelve hours used of ten give "+2.0h", and a status changed just now gives "0d".
  const task = sampleTask({
    project_id: 'p1',
    status: 'available',
    changed_status_at: serverNow(),
    num_unread_messages: 2,
    job_board_meta: {
      ...{ limit: 10, used: 12, unit: 'h', headroom_pct: 0, contract_name: 'Care', hours_limit: 10, hours_used: 12 },
    },
  });
  const { user } = renderInApp(
    <FeedTaskRow task={task} reason="Due today" isFocused={false} isFading={false} actions={actions} />,
    {
      state: {
        company_users: people,
        taskUsers: people.map(({ id }) => sampleTaskUser({ company_user_id: id })),
        projects: [sampleProject({ id: 'p1', name: 'Trail finder', acronym: '' })],
      },
    },
  );
  // "TRA" is cut from the project's name, as its acronym is empty. Of the four people the person
  // is left out, two are shown and the last is counted as "+1".
  expect(screen.getByRole('group').textContent).toBe('TRAFix the mapDue todayAvailable+2.0h0d2P2P3+1');
  await user.click(screen.getByRole('button', { name: 'Move to tomorrow: Fix the map' }));
  // The action takes the bare day, hence the first ten characters.
  expect(actions.plan).toHaveBeenCalledWith('a1', dayIn(1).slice(0, 10));
  expect(actions.focus).not.toHaveBeenCalled();
  // A double click both focuses the row and opens its task.
  await user.dblClick(screen.getByText('Fix the map'));
  expect(actions.focus).toHaveBeenCalledWith('a1');
  expect(actions.open).toHaveBeenCalledWith('a1');
});
