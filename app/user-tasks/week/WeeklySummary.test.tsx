/*
 * Tests the weekly summary as a person uses it, with both server calls mocked and the storage and
 * unsent texts left real. One test follows the numbers and their dismissal, the other a standup
 * through drafts, edits, failure and a remount. Both unmount and open the card again within the
 * test, to check what outlives the component.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { WeekSummary } from '#core/records/weekReview.ts';
import { draftStandup, getWeeklySummary } from '#core/services/weekReview.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { WeeklySummary } from './WeeklySummary.tsx';

vi.mock('#core/services/weekReview.ts', () => ({ getWeeklySummary: vi.fn(), draftStandup: vi.fn() }));
const summary = vi.mocked(getWeeklySummary);
const draft = vi.mocked(draftStandup);

/**
 * Without an acronym and a name the task belongs to no project, which covers the row that has no
 * tag.
 */
const closed = (id: string, project_acronym: string | null = null, project_name: string | null = null) => ({
  id,
  title: `Task ${id}`,
  project_acronym,
  project_name,
});
/**
 * Five tasks against three shown rows bring out the "+2 more", and a single project brings out the
 * singular in "1 project".
 */
const WEEK: WeekSummary = {
  tasks_closed_count: 5,
  tasks_closed: [closed('a', 'Kes'), closed('b', null, 'Shop care'), closed('c'), closed('d'), closed('e')],
  hours_logged: 31.5,
  projects_touched_count: 1,
  top_project: null,
};

// Dismissal and the kept standup live outside the component, so they would leak from one test into
// the next. The mocks are reset too, since the second test changes their answers on the way.
beforeEach(() => {
  localStorage.clear();
  unsentTexts.remove('standup');
  summary.mockReset().mockResolvedValue({ success: true, ...WEEK });
  // The audience is part of the text, so a test can tell which choice was sent.
  draft.mockReset().mockImplementation(async (audience) => ({ success: true, standup: `For the ${audience}` }));
});

async function open() {
  const app = renderInApp(<WeeklySummary />);
  // Lets the mocked answer settle and React draw it before the test goes on.
  await act(async () => {});
  return app;
}
const button = (name: string) => screen.getByRole('button', { name });
/**
 * Undefined when the field isn't there, which differs from an empty one.
 */
const text = () => screen.queryByRole<HTMLTextAreaElement>('textbox')?.value;

test('the week in numbers can be hidden until the next one', async () => {
  const { user, unmount } = await open();
  expect(screen.getAllByRole('listitem').map(({ textContent }) => textContent)).toEqual([
    'KESTask a',
    'SHOPTask b',
    'Task c+2 more',
  ]);
  screen.getByText('5 closed · 31.5h logged · 1 project');
  await user.click(button("Dismiss this week's summary"));
  expect(screen.queryByText('31.5h logged')).toBeNull();
  // Opening the card anew proves that the dismissal is read from storage and isn't just state of
  // the component.
  unmount();
  await open();
  expect(screen.queryByText('31.5h logged')).toBeNull();
});

test('a standup that somebody has edited outlives new drafts, failures and the page', async () => {
  const { user, unmount } = await open();
  await user.click(button('Draft me a standup'));
  expect(text()).toBe('For the team');
  await user.selectOptions(screen.getByRole('combobox', { name: 'Audience' }), 'A client');
  await user.click(button('Draft me a standup')); // nobody has edited the first
  expect(text()).toBe('For the client');

  // From here on the text is the person's own, so the next draft has to wait beside it instead of
  // taking its place.
  await user.type(screen.getByRole('textbox'), ', with love');
  await user.click(button('Draft me a standup'));
  expect(text()).toBe('For the client, with love');
  await user.click(button('Keep mine'));

  draft.mockResolvedValue({ success: false });
  await user.click(button('Draft me a standup'));
  screen.getByText("Couldn't draft your standup right now — try again.");
  unmount();
  // The numbers fail this time, yet the edited standup has to come back, as it is kept apart from
  // them.
  summary.mockResolvedValue({ success: false });
  await open();
  expect(text()).toBe('For the client, with love');

  // The text is still the edited one, so this draft waits as well and only "Replace" puts it in
  // the field.
  draft.mockResolvedValue({ success: true, standup: 'New' });
  await user.click(button('Draft me a standup'));
  await user.click(button('Replace'));
  await waitFor(() => expect(text()).toBe('New'));
});
