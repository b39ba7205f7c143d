/*
 * Renders the whole drawer over a mocked commitments service whose list, update and delete work on
 * one shared array, `kept`. Tests act through keys, clicks and menus, then check what the lists
 * show and which service calls were made. The array and the mocks are set up anew before each
 * test, and a test that needs other data or a failure changes them before the step that depends on
 * it.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { dayIn, now } from '#core/lib/time.ts';
import type { Commitment } from '#core/records/planning.ts';
import { deleteCommitment, listCommitments, updateCommitment } from '#core/services/commitments.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCommitment } from '#testing/samples/commitment.ts';
import CommitmentsDrawer from './CommitmentsDrawer.tsx';

// Vitest hoists this above the imports, so the drawer and the tests share the same mocked
// functions.
vi.mock('#core/services/commitments.ts');
/**
 * The three samples cover a day that has passed, a day to come and no day at all. The second also
 * has a task already, which an edit must leave alone.
 */
const late = sampleCommitment({ id: 1, description: 'Call Sam', due_date: dayIn(-2) });
const soon = sampleCommitment({ id: 2, description: 'Send the plan', due_date: dayIn(3), task_id: 't1' });
const some = sampleCommitment({ id: 3, description: 'Tidy up' });

/** What the server has. */
let kept: readonly Commitment[];

beforeEach(() => {
  // This drops implementations and unused one-time answers as well, so it has to come before the
  // mocks are given theirs.
  vi.resetAllMocks();
  void unsentTexts.forgetAll();
  kept = [late, soon, some];
  // The filter compares two booleans: asking for 'open' gives the open rows, and asking for
  // another status gives all that are not open, done and missed alike.
  vi.mocked(listCommitments).mockImplementation(async (status) => ({
    success: true,
    commitments: kept.filter((row) => (row.status === 'open') === (status === 'open')),
    stats: { done: 0, missed: 0, total: 0 },
    due_today_count: 1,
    current_page: 1,
    last_page: 1,
  }));
  // Puts a new array in place of the old one and leaves its rows untouched, so lists that were
  // answered earlier do not change behind the drawer's back.
  vi.mocked(updateCommitment).mockImplementation(async (id, changes) => {
    kept = kept.map((row) => (row.id === id ? sampleCommitment({ ...row, ...changes }) : row));
    return { success: true, commitment: kept.find((row) => row.id === id)! };
  });
  vi.mocked(deleteCommitment).mockImplementation(async (id) => {
    kept = kept.filter((row) => row.id !== id);
    return { success: true };
  });
});

/**
 * The list arrives asynchronously, so this waits for its first row. A test that uses it needs
 * 'Call Sam' in `kept`.
 */
async function open() {
  const app = renderInApp(<CommitmentsDrawer />, { state: { allowedFeatures: ['commitments'] } });
  await screen.findByText('Call Sam');
  return app;
}
const rows = (name: string) =>
  within(screen.getByRole('list', { name }))
    .getAllByRole('listitem')
    .map((row) => row.textContent);
/**
 * Counted from the current day, as the samples are, so the expected text holds on whatever day the
 * tests run.
 */
const dueOn = (days: number) => `Due: ${now().add(days, 'day').format('MMM D')}`;

test('the keys of the list finish and delete what is selected, and nothing else', async () => {
  const { user, store } = await open();
  expect(rows('Open commitments')).toEqual([
    `Call Sam${dueOn(-2)} (OVERDUE)`,
    `Send the plan${dueOn(3)} (in 3 days)`,
    'Tidy up',
  ]);
  // The composer lies outside the group of rows, so these keys only edit its text and never reach
  // the handler of the list.
  await user.type(screen.getByRole('textbox', { name: 'Commitment' }), 'No{Backspace} {ArrowDown}');
  screen.getByRole('group', { name: 'Commitments' }).focus();
  // Focus alone selects nothing, so Space and Delete have no commitment to act on yet.
  await user.keyboard(' {Delete}');
  expect(updateCommitment).not.toHaveBeenCalled();

  // Without a selection the index is -1, so ArrowUp goes to max(-2, 0) = 0. ArrowDown then goes to
  // 1, ArrowUp back to 0, and Space finishes 'Call Sam'.
  await user.keyboard('{ArrowUp}{ArrowDown}{ArrowUp} ');
  await waitFor(() => expect(rows('Completed')).toEqual([expect.stringContaining('Call Sam')]));
  expect(store.now().commitmentsDueTodayCount).toBe(0);
  await user.keyboard('{Backspace}'); // the next one has taken its place
  // When id 1 left the open list, id 2 moved from index 1 to index 0. The selection keeps the
  // index, so Backspace meant id 2.
  expect(vi.mocked(deleteCommitment).mock.calls).toEqual([[2]]);
  expect(rows('Open commitments')).toEqual(['Tidy up']);

  await user.click(screen.getByRole('button', { name: 'Reopen' }));
  await waitFor(() => expect(rows('Open commitments')).toHaveLength(2));
  expect(screen.queryByRole('list', { name: 'Completed' })).toBeNull();
});

test('an edit sends what has changed, and stays open when it is refused', async () => {
  const { user } = await open();
  const edit = async (name: string) => {
    await user.click(screen.getByRole('button', { name: `Actions: ${name}` }));
    await user.click(screen.getByRole('menuitem', { name: 'Edit' }));
  };
  await edit('Send the plan');
  // Nothing was changed, so Enter closes the form without a request; the menu that is opened next
  // exists only in the closed row.
  await user.keyboard('{Enter}');
  expect(updateCommitment).not.toHaveBeenCalled();

  await edit('Send the plan');
  await user.clear(screen.getByLabelText('Due date'));
  // Refuses just one call. The second Save falls through to the implementation from `beforeEach`,
  // succeeds and sends the same change again.
  vi.mocked(updateCommitment).mockResolvedValueOnce({ success: false, status: 500 });
  await user.click(screen.getByRole('button', { name: 'Save' }));
  await screen.findByText('Failed to save edit');
  await user.click(screen.getByRole('button', { name: 'Save' }));
  expect(vi.mocked(updateCommitment).mock.calls).toEqual([
    [2, { due_date: null }],
    [2, { due_date: null }],
  ]);

  await edit('Send the plan');
  // In user-event `[[` types a single `[`, so the text gains ` to @[Theo](1003)`, and the id in
  // that mention is expected as the receiver.
  await user.keyboard(' to @[[Theo](1003)');
  await user.keyboard('{Enter}');
  // The closed form has passed its focus to the row's menu button, so the key's target is not the
  // list area and the list's handler leaves it alone.
  await user.keyboard('{Backspace}'); // typed on, it deletes nothing
  expect(deleteCommitment).not.toHaveBeenCalled();
  // The task that was made of it stands in neither text, and stays.
  expect(updateCommitment).toHaveBeenLastCalledWith(2, {
    description: 'Send the plan to @[Theo](1003)',
    made_to_company_user_id: 1003,
  });
});

test('the words and the end of a promise are up to whoever made it', async () => {
  kept = [late, sampleCommitment({ id: 4, description: 'Review it', made_by_company_user_id: 1002 })];
  const { user } = await open();
  await user.click(screen.getByRole('button', { name: 'Actions: Review it' }));
  expect(screen.getAllByRole('menuitem').map((entry) => entry.textContent)).toEqual(['Mark as missed']);
  await user.keyboard('{Escape}');
  await user.click(screen.getByText('Review it'));
  await user.keyboard('{Delete}{Backspace}');
  expect(deleteCommitment).not.toHaveBeenCalled();
  // Unlike deletion, finishing by key has no ownership check, so Space works on a commitment that
  // someone else made.
  await user.keyboard(' ');
  expect(updateCommitment).toHaveBeenCalledWith(4, { status: 'done' });
});

test('a list that could not be loaded never looks empty', async () => {
  vi.mocked(listCommitments).mockResolvedValue({ success: false });
  renderInApp(<CommitmentsDrawer />, { state: { allowedFeatures: ['commitments'] } });
  expect(await screen.findAllByRole('button', { name: 'Try again' })).not.toHaveLength(0);
  expect(screen.queryByText('No commitments yet')).toBeNull();
});
