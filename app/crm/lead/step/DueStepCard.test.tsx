/*
 * Renders the card inside a small parent and drives it as a user would, against a mocked service
 * whose state is kept in `due`, `script` and `isSending`. Logging a step takes it out of `due`,
 * and the parent's reload then brings the next step into the same card. The tests check what
 * reaches the service in the end: one log for a double press or a lost answer, a question before a
 * written message is skipped, and no script replaced or emptied unasked. What a card should start
 * with has to be set before `show`; a later change happens behind the page.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { DueStep, Lead } from '#core/records/lead.ts';
import { listCadences, listDueSteps, logDueStep, saveCadenceStepBody } from '#core/services/sequences.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCadenceStep, sampleDueStep, sampleLead } from '#testing/samples/lead.ts';
import { sampleOpenLead } from '#testing/samples/openLead.ts';
import { DueStepCard } from './DueStepCard.tsx';

vi.mock('#core/services/sequences.ts', () => ({
  listCadences: vi.fn(),
  listDueSteps: vi.fn(),
  logDueStep: vi.fn(),
  saveCadenceStepBody: vi.fn(),
}));

/**
 * Says that it failed and nothing more. logStepOnce has to take this for a lost answer and not for
 * a refusal, or it would forget the log and send it again.
 */
const lost = { success: false } as const;
const done = { success: true } as const;

/** What the server has. */
let due: readonly DueStep[];
let script: string;
let isSending: boolean;
/** When the page has drawn that. */
let whenDrawn: Promise<void>;
beforeEach(() => {
  vi.clearAllMocks();
  // Empties what modules remember from one test to the next, such as the logs in logStepOnce. The
  // tests reuse step and lead ids, so an old log of step 1 would pass for this one.
  clearPersonalState();
  script = 'Hi {name}, shall we talk?';
  isSending = false;
  whenDrawn = Promise.resolve();
  due = [dueStep(1, 'call'), dueStep(2, 'sms')];
  // Reads `due` at the time of the call, so a test can change what the server has while the page
  // is open.
  vi.mocked(listDueSteps).mockImplementation(async () => ({ success: true, due }));
  vi.mocked(logDueStep).mockImplementation(async (id) => {
    due = due.filter(({ step_id }) => step_id !== id);
    return done;
  });
  vi.mocked(listCadences).mockImplementation(async () => ({
    success: true,
    cadences: [{ id: 1, name: 'New', is_default: true, sends_automatically: isSending, steps: [step(1), step(2)] }],
  }));
  vi.mocked(saveCadenceStepBody).mockImplementation(async (_, body) => {
    script = body;
    return done;
  });
});

const step = (id: number) => sampleCadenceStep({ id, body: script, channel: isSending ? 'email' : 'sms' });
const dueStep = (id: number, channel: DueStep['channel']) =>
  sampleDueStep({ step_id: id, channel, label: `Step ${id}`, body: script });

/** The next step stands where the last one was, as in a lead's history. */
function Next({ lead }: { readonly lead: Lead }) {
  const [shown, setShown] = useState(due);
  // A failed answer leaves the old step in view. The wait comes after the new one is set, so a
  // test can have step 2 on the screen while the reload is still running.
  const reload = async () => {
    const answer = await listDueSteps();
    if (answer.success) setShown(answer.due);
    await whenDrawn;
  };
  const open = sampleOpenLead({ lead, reload });
  return shown[0] && <DueStepCard open={open} step={shown[0]} onOpenAid={undefined} />;
}

/**
 * `user.click` rejects while the card has pointer-events none, so `waitFor` repeats it until the
 * hold is over.
 */
async function show(lead?: Partial<Lead>) {
  const app = renderInApp(<Next lead={sampleLead(lead)} />);
  await waitFor(() => app.user.click(note())); // presses are held back for a moment after the last log
  return app;
}
const note = () => screen.getByPlaceholderText('What happened?');
const button = (name: string) => screen.getByRole('button', { name });

test('a double press logs one step, and the next one takes neither the press, nor the focus, nor the note', async () => {
  const { user } = await show();
  let endDrawing = () => {};
  whenDrawn = new Promise((resolve) => (endDrawing = resolve));
  await user.type(note(), 'Call again at 3');
  await user.dblClick(button('Spoke'));
  await screen.findByRole('region', { name: 'Step 2' });
  // Step, outcome, lead, note and channel, in that order. The second click has a `detail` of 2,
  // which StepButton drops.
  expect(vi.mocked(logDueStep).mock.calls).toEqual([[1, 'connected', 1, 'Call again at 3', 'call']]);
  expect(note()).toHaveProperty('value', '');
  expect(screen.getByRole('region', { name: 'Step 2' })).toBe(document.activeElement);
  await user.keyboard('{Enter}');
  await expect(user.click(button('Sent'))).rejects.toThrow('pointer-events'); // the late press of somebody impatient
  expect(logDueStep).toHaveBeenCalledOnce();
  endDrawing();
  await waitFor(() => user.click(button('Sent')));
  await waitFor(() => expect(screen.queryByRole('region', { name: 'Step 2' })).toBeNull());
});

test('a step whose answer was lost is not logged again, and its note stays until that is known', async () => {
  const { user } = await show();
  vi.mocked(logDueStep).mockImplementationOnce(async () => {
    due = due.slice(1);
    return lost;
  });
  for (let times = 0; times < 3; times++) vi.mocked(listDueSteps).mockResolvedValueOnce(lost); // before, after, and for the page
  await user.type(note(), 'Call again at 3');
  await user.click(button('Voicemail'));
  await screen.findByText('Save failed');
  expect(note()).toHaveProperty('value', 'Call again at 3');

  // This time the list arrives without step 1, which counts as logged, with no second call to
  // `logDueStep`. The note is the same as before, so it is not sent on its own either.
  await waitFor(() => user.click(button('Voicemail')));
  await screen.findByRole('region', { name: 'Step 2' });
  expect(logDueStep).toHaveBeenCalledOnce();
  expect([...unsentTexts.now()]).toEqual([]);
});

test('a step is skipped at once, unless somebody has written to this lead for it', async () => {
  due = [dueStep(1, 'sms'), dueStep(2, 'sms')];
  const { user } = await show();
  await user.click(button('Skip'));
  await screen.findByRole('region', { name: 'Step 2' });
  await waitFor(() => user.type(screen.getByRole('textbox', { name: 'Message' }), ' Tuesday?'));
  await user.click(button('Skip'));
  const question = within(await screen.findByRole('alertdialog', { name: 'Skip this step?' }));
  expect(logDueStep).toHaveBeenCalledOnce();
  await user.click(question.getByRole('button', { name: 'Skip' }));
  await waitFor(() => expect(screen.queryByRole('region', { name: 'Step 2' })).toBeNull());
  expect(logDueStep).toHaveBeenLastCalledWith(2, 'skipped', 1, '', 'sms');
});

test('a message becomes the script only after a question when all leads would get the name of one', async () => {
  due = due.slice(1);
  const { user } = await show({ name: 'Bo' });
  const message = screen.getByRole('textbox', { name: 'Message' });
  await user.type(message, ' Tuesday?');
  await user.click(button('Use this as the script'));
  await screen.findByText(/Hi Bo, shall we talk\? Tuesday\?/, { selector: 'p' });
  await user.click(button('Cancel'));
  expect(saveCadenceStepBody).not.toHaveBeenCalled();

  await user.clear(message);
  // In user-event, {{ types a single brace, so the box gets {name}. The script keeps its
  // placeholder, and no question comes up.
  await user.type(message, 'Hi {{name}, shall we talk on Tuesday?');
  await user.click(button('Use this as the script'));
  await screen.findByText('That is the script now.');
  expect(script).toBe('Hi {name}, shall we talk on Tuesday?');
  await user.click(button('Undo'));
  await waitFor(() => expect(script).toBe('Hi {name}, shall we talk?'));

  // Changes the server's script while the page still holds the earlier one. Saving must then stop
  // and show both.
  script = 'Written by Theo';
  await user.click(button('Use this as the script'));
  await screen.findByRole('region', { name: 'Two versions of the script' });
  expect(script).toBe('Written by Theo');
  expect(message).toHaveProperty('value', 'Hi {name}, shall we talk on Tuesday?');
});

test('the script of an email that goes out by itself is never emptied', async () => {
  isSending = true;
  // Has no placeholder, so emptying the message loses none, and what stops the saving is the empty
  // text itself.
  script = 'Shall we talk?';
  due = [dueStep(2, 'email')];
  const { user } = await show();
  await user.clear(screen.getByRole('textbox', { name: 'Message' }));
  await user.click(button('Use this as the script'));
  await screen.findByText(/“Step 2” has no message yet/);
  expect(saveCadenceStepBody).not.toHaveBeenCalled();
});
