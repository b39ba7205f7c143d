/*
 * Drives the whole section as a person would, with the services for leads and sequences mocked.
 * The variable `steps` plays the server's storage: listing reads it and saving overwrites it, so a
 * reload after a save sees what was sent. Tests act through `open`, then look at the page through
 * `labels` and at the last save through `sent`.
 */
import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Cadence } from '#core/records/lead.ts';
import { listLeads } from '#core/services/leads.ts';
import { listCadences, saveCadenceSteps, updateCadence } from '#core/services/sequences.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCadenceStep, sampleLead } from '#testing/samples/lead.ts';
import { SequencesSection } from './SequencesSection.tsx';

// Vitest hoists these mocks above the imports, so the section under test gets the mocked services
// too.
vi.mock('#core/services/leads.ts', () => ({ listLeads: vi.fn() }));
vi.mock('#core/services/sequences.ts', () => ({
  listCadences: vi.fn(),
  saveCadenceSteps: vi.fn(),
  updateCadence: vi.fn(),
}));

/**
 * Steps with an id above 1 start as fallbacks, which lets the first test see the flag being taken
 * away.
 */
const step = (id: number, day_offset: number) => sampleCadenceStep({ id, day_offset, is_fallback: id > 1 });

/**
 * The mocks read this when they are called, so a test can replace it as long as it does so before
 * `open`.
 */
let steps: Cadence['steps'];
beforeEach(() => {
  steps = [step(1, 0), step(2, 0), step(3, 4)];
  vi.mocked(listCadences).mockImplementation(async () => ({
    success: true,
    cadences: [{ id: 7, name: 'New enquiry', is_default: true, sends_automatically: false, steps }],
  }));
  // Gives steps without an id one made from their position: a new step at index 1 becomes 101,
  // which the first test relies on later.
  vi.mocked(saveCadenceSteps).mockImplementation(async (_, sent) => {
    steps = sent.map((one, at) => ({ ...one, id: one.id ?? 100 + at }));
    return { success: true };
  });
  // Forgets earlier calls, since a test below expects that no update has been made yet.
  vi.mocked(updateCadence).mockClear();
});

async function open() {
  const { user } = renderInApp(<SequencesSection />);
  await user.click(await screen.findByRole('button', { name: 'Expand: New enquiry' }));
  return user;
}
const labels = () => screen.getAllByLabelText<HTMLInputElement>('What this step is').map(({ value }) => value);
const sent = () => vi.mocked(saveCadenceSteps).mock.lastCall![1];

test('steps are saved in the order of their days, and the first of them is no fallback', async () => {
  const user = await open();
  await user.click(screen.getByRole('button', { name: 'Remove step: Step 1' }));
  await user.click(screen.getByRole('button', { name: 'Move down: Step 2' }));
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Move down: Step 2' }));
  await user.click(screen.getByRole('button', { name: 'Add step' }));
  await user.click(screen.getByRole('button', { name: 'Save sequence' }));
  await screen.findByRole('button', { name: 'Saved' });
  // On the page step 3 now stands above step 2, but step 2 is on day offset 0 and step 3 on 4, so
  // step 2 is sent first. As the first one it loses the fallback flag it started with.
  expect(sent().map(({ id, is_fallback }) => [id, is_fallback])).toEqual([
    [2, false],
    [undefined, false],
    [3, true],
  ]);
  expect(labels()).toEqual(['Step 3', 'Step 2', '']); // as they were edited

  // Undoing works even after a save: step 1 returns with its old id, and the added step keeps the
  // 101 it was given.
  await user.click(await screen.findByRole('button', { name: 'Undo' }));
  await user.click(screen.getByRole('button', { name: 'Save sequence' }));
  await screen.findByRole('button', { name: 'Saved' });
  expect(sent().map(({ id }) => id)).toEqual([1, 2, 101, 3]);
});

// Each row is the typed text and the offset it should give. “2.5” is cut to day 2, which is offset
// 1; empty, zero and negative text all end at the first day.
test.each([
  ['0', 0],
  ['', 0],
  ['-3', 0],
  ['2.5', 1],
  ['99999', 99_998],
])('day "%s" is saved as %i days after the first', async (typed, offset) => {
  const user = await open();
  // The third field belongs to step 3, which starts at offset 4, so each row really changes it.
  const day = screen.getAllByLabelText('Day', { exact: true })[2]!;
  fireEvent.change(day, { target: { value: typed } });
  fireEvent.blur(day);
  // Leaving the field drops the typed text and shows the day that was understood, so “2.5” turns
  // into “2”.
  expect(day).toHaveProperty('value', String(offset + 1));
  await user.click(screen.getByRole('button', { name: 'Save sequence' }));
  // Looked up by id, because a changed day can change the position in what is sent.
  await waitFor(() => expect(sent().find(({ id }) => id === 3)?.day_offset).toBe(offset));
});

test('asks before it sends e-mails to the leads that are on the sequence by now', async () => {
  // Two of the three leads are on sequence 7, hence the “2 leads” in the question.
  const leads = [7, 7, null].map((cadence_id) => sampleLead({ cadence_id }));
  vi.mocked(listLeads).mockResolvedValue({ success: true, leads });
  const user = await open();
  await user.click(screen.getByLabelText('Send the email steps for me'));
  const question = screen.getByRole('alertdialog');
  await within(question).findByText('2 leads are on this sequence.');
  expect(updateCadence).not.toHaveBeenCalled();
  vi.mocked(updateCadence).mockResolvedValue({ success: true });
  await user.click(within(question).getByRole('button', { name: 'Send emails' }));
  expect(updateCadence).toHaveBeenCalledWith(7, { sends_automatically: true });
});

test('a sequence whose steps could not all be read is not edited', async () => {
  steps = null;
  await open();
  await screen.findByText(/couldn't be read/);
  expect(screen.queryByRole('button', { name: 'Add step' })).toBeNull();
});
