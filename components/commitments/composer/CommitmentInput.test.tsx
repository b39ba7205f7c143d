/*
 * Drives the commitment input as a person would, by typing, Enter and clicks, and compares the
 * field, the calls to the service and the store. The service is replaced answer by answer, so a
 * test can refuse a commitment or hold one back. The input keeps unsent texts by place, which the
 * tests both rely on and have to clear between them.
 */
import { screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { createCommitment, updateCommitment } from '#core/services/commitments.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { clients, people, projects } from '#testing/samples/agency.ts';
import { sampleCommitment } from '#testing/samples/commitment.ts';
import { CommitmentInput } from './CommitmentInput.tsx';

vi.mock(import('#core/services/commitments.ts'), { spy: true });

const state = { company_users: people, clients, projects, openCommitments: [] };
const [theo] = people.filter(({ name }) => name === 'Theo Okafor');
const [site] = projects;
/**
 * Looked up at each use, because the tests mount the input more than once and a kept element would
 * be a stale one.
 */
const text = () => screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Commitment' });

beforeEach(() => {
  vi.resetAllMocks();
  // Several tests share the place "test", so a text left by one would stand in the field of the
  // next.
  void unsentTexts.forgetAll();
});

test('a commitment goes out with whom and what its text names; a refused one stays as it was written', async () => {
  const onCreated = vi.fn();
  vi.mocked(createCommitment).mockResolvedValueOnce({ success: false, status: 422, message: 'The server is closed.' });
  const { user, store } = renderInApp(<CommitmentInput place="test" onCreated={onCreated} />, { state });
  // Enter and Tab pick a suggestion here instead of sending, and Shift+Enter breaks the line. The
  // colon in 10:30 has to stay plain text although a colon also begins a project link.
  await user.type(text(), `At 10:30 call @the{Enter} about :${site!.acronym}{Tab}{Shift>}{Enter}{/Shift}soon`);
  await user.click(screen.getByRole('button', { name: 'Set due date (!)' }));
  await user.click(screen.getByRole('option', { name: /^today / }));
  const shown = `At 10:30 call @${theo!.name} about :${site!.acronym}-${site!.name}\nsoon`;
  await user.type(text(), '{Enter}');
  await screen.findByText('The server is closed.');
  // Sending had put a line break behind the text for the next commitment. The refusal takes it
  // back, since nothing was typed meanwhile, so the match is exact.
  expect(text().value).toBe(shown);

  const stored = sampleCommitment({ id: 9 });
  vi.mocked(createCommitment).mockResolvedValueOnce({ success: true, commitment: stored });
  await user.click(screen.getByRole('button', { name: 'Add commitment (Enter)' }));
  await screen.findByText('Commitment added');
  // The field shows plain names, but the description goes out with each link as sign, name and id,
  // and the ids are repeated in fields of their own.
  expect(createCommitment).toHaveBeenLastCalledWith({
    description: `At 10:30 call @[${theo!.name}](${theo!.id}) about :[${site!.acronym}-${site!.name}](${site!.id})\nsoon`,
    made_to_company_user_id: theo!.id,
    project_id: site!.id,
    client_id: null,
    task_id: null,
    due_date: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
  });
  expect(onCreated).toHaveBeenCalledExactlyOnceWith(stored);
  // One entry, so the stored commitment was not listed twice.
  expect(store.now().openCommitments).toEqual([stored]);
  await waitFor(() => expect(text().value).toBe(''));
  expect(screen.queryByRole('button', { name: 'Clear due date' })).toBeNull();
  // The click had moved the focus to the send button. That is inside the box, so the input takes
  // the focus back.
  expect(document.activeElement).toBe(text());

  await user.type(text(), ' {Enter}');
  // Still the refused call and the accepted one: a text of blanks is not sent.
  expect(createCommitment).toHaveBeenCalledTimes(2);
});

test('what was not sent is found again in the same place, and what is typed while one is sent follows it', async () => {
  const first = renderInApp(<CommitmentInput place="here" />, { state });
  await first.user.type(text(), 'Send the plan');
  first.unmount();
  const elsewhere = renderInApp(<CommitmentInput place="there" />, { state });
  expect(text().value).toBe('');
  elsewhere.unmount();

  let answer = () => {};
  vi.mocked(createCommitment)
    .mockReturnValueOnce(
      new Promise((resolve) => {
        // Held back until answer() is called, so that the following Enters come while the first
        // commitment is still under way.
        answer = () => resolve({ success: true, commitment: sampleCommitment() });
      }),
    )
    .mockResolvedValue({ success: true, commitment: sampleCommitment({ id: 2 }) });
  const { user } = renderInApp(<CommitmentInput place="here" />, { state });
  expect(text().value).toBe('Send the plan');
  // The second Enter finds the same text as the one waiting and adds nothing. "Call Ann" is queued
  // together with the text before it, which is cut off once that was taken.
  await user.type(text(), '{Enter}{Enter}Call Ann{Enter}Ask Ben{Enter}Buy');
  answer();
  // Never sent, so it has to outlast the three that were.
  await waitFor(() => expect(text().value).toBe('Buy'));
  const sent = vi.mocked(createCommitment).mock.calls.map(([{ description }]) => description);
  expect(sent).toEqual(['Send the plan', 'Call Ann', 'Ask Ben']);
});

test('a new task replaces the last one as long as nothing was written about it', async () => {
  // A new object each time, which is what makes the input's effect run again on a rerender.
  const about = (taskId: string) => ({ taskId, taskName: `Task ${taskId}` });
  const { user, rerender } = renderInApp(<CommitmentInput place="test" preFill={about('1')} />, { state });
  await waitFor(() => expect(text().value).toBe('#Task 1 '));
  rerender(<CommitmentInput place="test" preFill={about('2')} />);
  await waitFor(() => expect(text().value).toBe('#Task 2 '));
  await user.type(text(), 'on Friday');
  rerender(<CommitmentInput place="test" preFill={about('3')} />);
  // Now that words follow task 2, task 3 is added at the end instead of taking its place.
  await waitFor(() => expect(text().value).toBe('#Task 2 on Friday #Task 3 '));
});

test('an edited commitment keeps its text', async () => {
  const existing = sampleCommitment({ description: 'Send the plan', due_date: '2026-11-13 14:00:00' });
  const updated = { ...existing, description: 'Send the new plan' };
  vi.mocked(updateCommitment).mockResolvedValue({ success: true, commitment: updated });
  const onUpdated = vi.fn();
  const { user } = renderInApp(<CommitmentInput place="test" existingCommitment={existing} onUpdated={onUpdated} />, {
    state: { ...state, openCommitments: [existing] },
  });
  expect(screen.getByText('Nov 13 2:00 PM')).toBeTruthy();
  await user.clear(text());
  await user.type(text(), 'Send the new plan{Enter}');
  await screen.findByText('Commitment updated');
  // Clearing the text leaves the due date alone, as the two are kept apart, and its time of day
  // goes back unchanged.
  expect(updateCommitment).toHaveBeenCalledExactlyOnceWith(
    existing.id,
    expect.objectContaining({ description: 'Send the new plan', due_date: '2026-11-13 14:00:00' }),
  );
  expect(onUpdated).toHaveBeenCalledExactlyOnceWith(updated);
  // A new commitment would have left the field empty; an edited one stays.
  expect(text().value).toBe('Send the new plan');
});
