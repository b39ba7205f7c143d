/*
 * Renders LeadHistory with made-up due steps and checks what it says comes next, what was skipped
 * and what it shows when the steps can't be loaded. Time stands still two seconds before five in
 * the afternoon in New York, so a test can move it past the start of the evening. The last table
 * checks the words of dueDay against the same date.
 */
import { act, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { DroppedStep } from '#core/records/lead.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleDueStep, sampleLead } from '#testing/samples/lead.ts';
import { sampleOpenLead } from '#testing/samples/openLead.ts';
import { LeadHistory } from './LeadHistory.tsx';
import { dueDay } from './stepsOfLead.ts';

// An empty card leaves only the headings and words around it to be found.
vi.mock('../step/DueStepCard.tsx', () => ({ DueStepCard: () => null }));

beforeEach(() => {
  vi.useFakeTimers();
  vi.setSystemTime('2026-11-10T21:59:58Z'); // 4:59 PM in New York, a Tuesday
});
afterEach(() => void vi.useRealTimers());

const reload = vi.fn(async () => {});
const step = sampleDueStep({ lead_id: 7, label: 'Second call', time_of_day: 'evening', due_on: '2026-11-10' });
/**
 * The label is empty, so the words name the channel instead: "sms was skipped".
 */
const skipped: DroppedStep = {
  step_id: 9,
  lead_id: 7,
  due_on: '2026-11-10',
  label: '',
  channel: 'sms',
  reason: 'the number takes no texts',
  instead: ['call', 'email'],
};

test('shows what comes next for this lead, what is due with it and what is left out; their evening comes by the clock', async () => {
  // Of these five, one belongs to another lead, one is a fallback and one is for another time of
  // day. Only the two evening steps of lead 7 are to show.
  const due = [
    { ...step, lead_id: 8, label: "Another lead's" },
    step,
    { ...step, step_id: 2, channel: 'email', label: '' } as const,
    { ...step, step_id: 3, label: 'In place of it', is_fallback: true },
    { ...step, step_id: 4, label: 'In the morning', time_of_day: 'morning' } as const,
  ];
  const open = sampleOpenLead({ lead: sampleLead({ id: 7 }) });
  const data = { success: true, due, dropped: [skipped, { ...skipped, lead_id: 8 }] } as const;
  renderInApp(<LeadHistory open={open} due={{ data, reload }} sequences={[]} onOpenAid={undefined} />);

  // The text of a whole header runs together without spaces: the word "Later", the label "Second
  // call", then "today · evening".
  const headings = () =>
    screen.getAllByRole('heading', { level: 3 }).map(({ parentElement }) => parentElement!.textContent);
  expect(headings()).toEqual(['LaterSecond calltoday · evening', 'Thenemail']);
  screen.getByText('sms was skipped — the number takes no texts. You can still call or email them.');
  // Three seconds lead from 4:59:58 to 5:00:01 PM, and "Later" becomes "Next" without a new render
  // from outside.
  await act(() => vi.advanceTimersByTimeAsync(3000));
  expect(headings()[0]).toBe('NextSecond calltoday · evening');
});

test('while nobody knows what comes next for a lead on a sequence, it is no lead without anything to do', async () => {
  // With a sequence but no data, what comes next is unknown, which must not read as an empty
  // history.
  const open = sampleOpenLead({ lead: sampleLead({ cadence_id: 1 }) });
  renderInApp(
    <LeadHistory
      open={open}
      due={{ data: undefined, failure: 'No answer', reload }}
      sequences={[]}
      onOpenAid={undefined}
    />,
  );
  screen.getByText("What comes next couldn't be loaded.");
  expect(screen.queryByText('Nothing logged yet.')).toBeNull();
  act(() => screen.getByRole('button', { name: 'Try again' }).click());
  expect(reload).toHaveBeenCalledOnce();
});

// Today is Tuesday, Nov 10. A weekday is used up to six days ahead, so Nov 16 is "Mon"; Nov 17 is
// a Tuesday again and could be taken for today, so it gets its date, as a past day does.
test.each([
  ['2026-11-09', 'Nov 9'],
  ['2026-11-11', 'tomorrow'],
  ['2026-11-12', 'Thu'],
  ['2026-11-16', 'Mon'],
  ['2026-11-17', 'Nov 17'],
])('a step of %s is due "%s"', (day, words) => {
  expect(dueDay(day)).toBe(words);
});
