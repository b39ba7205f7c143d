/*
 * Drives the finances page as a user would, by clicking questions, choosing a month and typing to
 * the assistant. The service calls are spied on and given answers before each test, so what was
 * sent can be compared exactly. Several tests hold an answer back to check what the page shows
 * meanwhile and where a late answer ends up.
 */
import { act, screen, within } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { askFinances, getClientHealth, getSlippingClients, sendAnswerFeedback } from '#core/services/finances.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { textOnScreen } from '#testing/textOnScreen.ts';
import FinancesPage from './page.tsx';

// Spying keeps the module's exports in place and records their calls; beforeEach sets the answers
// for those that the tests rely on.
vi.mock('#core/services/finances.ts', { spy: true });
const assistant = vi.mocked(askFinances);
const slipping = vi.mocked(getSlippingClients);
const NONE = { success: true, count: 0, rows: [] } as const;

beforeEach(() => {
  // Fakes the date alone, so timers and typing run as usual. Month 11 is December, counted from
  // zero.
  vi.useFakeTimers({ now: new Date(2026, 11, 3, 12), toFake: ['Date'] });
  // An unsent question outlives the page, so one left by an earlier test would otherwise fill the
  // box of the next.
  unsentTexts.remove('finance question');
  assistant.mockReset().mockResolvedValue({ success: true, answer: 'Yes.' });
  slipping.mockReset().mockResolvedValue(NONE);
  vi.mocked(getClientHealth).mockReset().mockResolvedValue(NONE);
});
afterEach(() => void vi.useRealTimers());

const button = (name: string | RegExp) => screen.getByRole('button', { name });
const box = () => screen.getByLabelText<HTMLInputElement>('Ask any finance question');
/**
 * Looks inside the region of answers, because the buttons that ask carry the same words as the
 * headings there.
 */
const answers = () => within(screen.getByRole('region', { name: 'Answers' }));

test('members find no question, and nothing to choose', () => {
  renderInApp(<FinancesPage />, { state: { userData: sampleUserData({ role: 'user' }) } });
  screen.getByText('Admin only.');
  expect([screen.queryByRole('combobox'), screen.queryByRole('button')]).toEqual([null, null]);
});

// A rerun takes the month chosen by then and adds a second answer below the first, which keeps its
// place. The question about client health is sent without any month, although one is chosen.
test('a question is about the month that is chosen by then, unless it is about the present', async () => {
  const { user } = renderInApp(<FinancesPage />);
  await user.click(button('Which clients are slipping?'));
  await answers().findByText('Data from just now');
  await user.selectOptions(screen.getByRole('combobox', { name: 'Month' }), 'Last month (Nov 2026)');
  await user.click(button('Rerun'));
  await user.click(button(/Which client needs attention/));
  expect(slipping.mock.calls).toEqual([[{ month: '' }], [{ month: '2026-11' }]]);
  expect(getClientHealth).toHaveBeenCalledWith();
  expect(
    answers()
      .getAllByRole('heading', { level: 2 })
      .map(({ textContent }) => textContent),
  ).toEqual(['Which clients are slipping?', 'Which clients are slipping?', 'Which client needs attention?']);
});

// The first request is held back and the second refused, so the two answers arrive out of order.
// With the clock standing still, the time of asking cannot tell them apart.
test('each answer finds its question, and one that failed can be asked again in its place', async () => {
  let answerLate: (answer: typeof NONE) => void = () => {};
  slipping.mockReturnValueOnce(new Promise((resolve) => (answerLate = resolve)));
  slipping.mockResolvedValueOnce({ success: false, status: 422, message: 'No such month.' });
  const { user } = renderInApp(<FinancesPage />);
  await user.click(button('Which clients are slipping?'));
  await user.click(button('Which clients are slipping?')); // in the same millisecond
  await answers().findByText("Couldn't answer: No such month.");
  answers().getByText('Computing…');
  // Trying again gets the default empty result. The first answer must go on computing meanwhile,
  // which shows that the retry landed in the place of the failed one.
  await user.click(button('Try again'));
  await answers().findByText('Data from just now');
  answers().getByText('Computing…');
  // The late answer now fills its own place, which makes two finished answers.
  await act(async () => answerLate(NONE));
  expect(answers().getAllByText('Data from just now')).toHaveLength(2);
});

// When 7 is asked, 1 to 6 have been answered. The last five of them are 2 to 6; the failed
// question takes up no place, and 7 itself is not part of its own history.
test('the assistant is reminded of the last five answers', async () => {
  const { user } = renderInApp(<FinancesPage />);
  for (const question of ['1', '2', 'failed', '3', '4', '5', '6', '7']) {
    if (question === 'failed') assistant.mockResolvedValueOnce({ success: false, status: 422 });
    await user.clear(box());
    await user.type(box(), `${question}{Enter}`);
  }
  const { history } = assistant.mock.lastCall![0];
  expect(history.map(({ content }) => content).join(' ')).toBe('2 Yes. 3 Yes. 4 Yes. 5 Yes. 6 Yes.');
});

test('a question stays until it is answered, whatever becomes of the page', async () => {
  let answer: (answer: Awaited<ReturnType<typeof askFinances>>) => void = () => {};
  // Each call replaces `answer`, so it settles the latest question.
  assistant.mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  const { user, unmount } = renderInApp(<FinancesPage />);
  // Shift with Enter must not send. The leading space is there to show that the question is
  // trimmed: it comes back without it.
  await user.type(box(), ' Can I hire?{Shift>}{Enter}{/Shift}');
  expect(assistant).not.toHaveBeenCalled();
  await user.keyboard('{Enter}');
  // While the question is out, the box is empty and locked; the failure then brings the text back
  // along with the focus.
  expect([box().value, box().disabled, button('Asking…').matches(':disabled')]).toEqual(['', true, true]);
  await act(async () => answer({ success: false, status: 422, message: 'Busy.' }));
  expect([box().value, document.activeElement]).toEqual(['Can I hire?', box()]);

  await user.keyboard('{Enter}');
  // The page goes away before its answer comes. Since nobody saw that answer, the question has to
  // be waiting in the box when the page is opened again.
  unmount();
  await act(async () => answer({ success: true, answer: 'Nobody reads this.' }));
  renderInApp(<FinancesPage />);
  expect(box().value).toBe('Can I hire?');
  await user.type(box(), '{Enter}');
  await act(async () => answer({ success: true, answer: 'Yes, for $4,000.\nNot more.' }));
  // An answer that is seen clears both the box and the stored text.
  expect([box().value, unsentTexts.now().size]).toEqual(['', 0]);
  answers().getByText(/Yes, for \$4,000\.\s+Not more\./);
});

// The amount sits inside free text from the assistant, so it has to be found and masked there,
// while the name of the client stays readable.
test('amounts that the assistant names are hidden while others look on', async () => {
  assistant.mockResolvedValue({ success: true, answer: 'Kestrel owes $50.' });
  const { user } = renderInApp(<FinancesPage />, { state: { presentationMode: 'client' } });
  await user.type(box(), 'Who owes?{Enter}');
  await answers().findByText('Answered just now');
  expect(textOnScreen(answers().getByRole('status'))).toBe('Kestrel owes •••.');
});

test('that an answer missed the point is told, again if need be', async () => {
  // The first attempt to send fails, and the success is set up later, before the second.
  const server = vi.mocked(sendAnswerFeedback).mockReset().mockResolvedValueOnce({ success: false });
  const { user } = renderInApp(<FinancesPage />);
  await user.click(button('Which clients are slipping?'));
  await user.click(await answers().findByRole('button', { name: "This didn't answer my question" }));
  // Types without clicking into the field first, so this also depends on the form taking the focus
  // when it opens.
  await user.keyboard('  Since when?');
  await user.click(button('Cancel'));
  await user.keyboard('{Enter}'); // on the button that opened it
  await user.click(button('Request this'));
  await answers().findByText("Couldn't send");
  server.mockResolvedValue({ success: true });
  await user.type(screen.getByLabelText('What did you want to know?'), '{Enter}');
  await answers().findByText(/^Thanks — logged/);
  const sent = { question_key: 'slipping', question_text: 'Which clients are slipping?', note: 'Since when?' };
  // The note survives both the cancelling and the failed attempt, and is sent trimmed, the same
  // both times.
  expect(server.mock.calls).toEqual([[sent], [sent]]);
});
