/*
 * Drives the log form as a person would, with the lead services mocked, and checks what is sent,
 * what stays in the field and what is told. The main concern is an answer that gets lost: the
 * entry may be in the history all the same, so a further try must not log it twice. The tests set
 * the answers for logging and for the history separately to play this through.
 */
import { act, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dayIn } from '#core/lib/time.ts';
import type { LeadActivity } from '#core/records/lead.ts';
import { getLead, logLeadActivity } from '#core/services/leads.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleLead, sampleLeadActivity } from '#testing/samples/lead.ts';
import { sampleOpenLead } from '#testing/samples/openLead.ts';
import { useActivityWords } from '../activity/useActivityWords.ts';
import { LogForm } from './LogForm.tsx';

vi.mock('#core/services/leads.ts', () => ({ getLead: vi.fn(), logLeadActivity: vi.fn() }));

/**
 * Has neither status nor message, unlike a refusal, so it leaves open whether the server has
 * logged the words.
 */
const LOST = { success: false } as const;
const REFUSED = { success: false, status: 422, message: 'Too long.' } as const;
/**
 * The form knows this entry from the start. Its words are the ones typed below, so equal words
 * alone must not pass for a new entry.
 */
const before = sampleLeadActivity({ id: 3, type: 'call', body: 'Spoke' });
const reload = vi.fn(async () => {});
const lead = sampleLead({ id: 7 });
const open = sampleOpenLead({ lead, activities: [before], reload });

beforeEach(() => void vi.resetAllMocks());
afterEach(() => act(async () => clearPersonalState()));

/**
 * The words come from a hook, which needs a component around it.
 */
function Form() {
  return <LogForm open={open} words={useActivityWords(7, 'log')} />;
}

const draw = () => renderInApp(<Form />).user;
const field = () => screen.getByLabelText<HTMLInputElement>('What happened?');
/**
 * Sets the lasting answer; one given with mockResolvedValueOnce is used up first, also when it is
 * set later.
 */
const answerHistory = (...activities: LeadActivity[]) =>
  vi.mocked(getLead).mockResolvedValue({ success: true, lead, activities });

test('logs at Enter what was typed and chosen, once, and begins anew', async () => {
  vi.mocked(logLeadActivity).mockResolvedValue({ success: true });
  const user = draw();
  await user.selectOptions(screen.getByLabelText('Type'), 'Email');
  await user.selectOptions(screen.getByLabelText('Outcome'), 'They read it');
  await user.type(screen.getByLabelText('Date'), dayIn(-1));
  await user.click(screen.getByLabelText('They replied'));
  // The second Enter meets a form that is already being sent or emptied: it may neither log again
  // nor complain about an empty field.
  await user.type(field(), ' Wants dates{Enter}{Enter}');

  const sent = { type: 'email', body: ' Wants dates', outcome: 'read', replied: true, occurred_at: dayIn(-1) };
  expect(vi.mocked(logLeadActivity).mock.calls).toEqual([[7, sent]]);
  expect(reload).toHaveBeenCalledOnce();
  expect(field().value).toBe('');
  expect(screen.getByLabelText<HTMLSelectElement>('Type').value).toBe('call');
  expect(screen.queryByText('Say what happened')).toBe(null);
});

test('sends neither nothing nor a day to come', async () => {
  const user = draw();
  await user.click(screen.getByText('Log'));
  screen.getByText('Say what happened');
  await user.type(field(), 'Spoke');
  await user.type(screen.getByLabelText('Date'), dayIn(1));
  await user.click(screen.getByText('Log'));
  screen.getByText('That day is still to come.');
  expect(logLeadActivity).not.toHaveBeenCalled();
});

test.each([
  { answer: REFUSED, told: 'Too long.' },
  { answer: LOST, told: "Couldn't save that" },
])('words that are not logged stay for another try: $told', async ({ answer, told }) => {
  vi.mocked(logLeadActivity).mockResolvedValueOnce(answer).mockResolvedValue({ success: true });
  // The history holds just the known entry 3, so the lost words are not found there and the second
  // try has to send them.
  answerHistory(before);
  const user = draw();
  await user.type(field(), 'Spoke{Enter}');
  await screen.findByText(told);
  expect(field().value).toBe('Spoke');
  await user.click(screen.getByText('Log'));
  expect(field().value).toBe('');
  expect(logLeadActivity).toHaveBeenCalledTimes(2);
});

test('what was logged though its answer was lost is found in the history, at once or at the next try', async () => {
  vi.mocked(logLeadActivity).mockResolvedValue(LOST);
  // Entry 4 has the same type and words as entry 3; its new id shows that the lost try was logged.
  answerHistory(before, { ...before, id: 4 });
  const user = draw();
  await user.type(field(), 'Spoke{Enter}');
  expect(field().value).toBe('');

  // Now the history can't be read either, so the words stay. The next press finds entry 4 and
  // sends nothing, which leaves two calls for three presses.
  vi.mocked(getLead).mockResolvedValueOnce(LOST);
  await user.type(field(), 'Spoke{Enter}');
  expect(field().value).toBe('Spoke');
  await user.click(screen.getByText('Log'));
  expect(field().value).toBe('');
  expect(logLeadActivity).toHaveBeenCalledTimes(2);
});

test('words that were changed after a lost answer are not taken for those in the history', async () => {
  vi.mocked(logLeadActivity).mockResolvedValueOnce(LOST).mockResolvedValue({ success: true });
  answerHistory(before, { ...before, id: 4 });
  // The first look at the history fails, so it is still open whether “Spoke” was logged when the
  // words grow to “Spoke again”.
  vi.mocked(getLead).mockResolvedValueOnce(LOST);
  const user = draw();
  await user.type(field(), 'Spoke{Enter}');
  await user.type(field(), ' again{Enter}');
  await screen.findByText(/is in the history after all/);
  // The second Enter finds the former words in the history and says so instead of sending; the
  // changed words go out with the next press.
  expect(logLeadActivity).toHaveBeenCalledTimes(1);
  await user.click(screen.getByText('Log'));
  expect(logLeadActivity).toHaveBeenLastCalledWith(7, expect.objectContaining({ body: 'Spoke again' }));
});
