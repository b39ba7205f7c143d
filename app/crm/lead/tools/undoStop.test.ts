/*
 * Checks undoStop against mocked lead services that share one lead, `stored`: reads return it, and
 * changes of status or sequence write to it, so a test can compare what is left at the end. Each
 * test begins with the lead already stopped and off its sequence, while `before` is what the undo
 * leads back to.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { countSequenceDay } from '#core/lib/leads/sequenceDays.ts';
import { dayIn } from '#core/lib/time.ts';
import type { Lead } from '#core/records/lead.ts';
import { getLead, setLeadCadenceDay, startLeadCadence, updateLead } from '#core/services/leads.ts';
import { sampleLead } from '#testing/samples/lead.ts';
import { undoStop } from './undoStop.ts';

vi.mock('#core/services/leads.ts', () => ({
  getLead: vi.fn(),
  updateLead: vi.fn(),
  startLeadCadence: vi.fn(),
  setLeadCadenceDay: vi.fn(),
}));

const before = sampleLead({ status: 'connected', cadence_id: 3, cadence_started_on: dayIn(-14) });
let stored: Lead;
beforeEach(() => {
  vi.clearAllMocks();
  stored = { ...before, status: 'unqualified', cadence_id: null, cadence_started_on: null };
  // Writes the fields to `stored` and answers with the result. With `{}` it serves as a plain
  // read.
  const change = (fields: Partial<Lead>) => ({ success: true as const, lead: (stored = { ...stored, ...fields }) });
  vi.mocked(getLead).mockImplementation(async () => ({ ...change({}), activities: [] }));
  vi.mocked(updateLead).mockImplementation(async (_, { status = 'lead' }) => change({ status }));
  vi.mocked(startLeadCadence).mockImplementation(async (_, cadence_id) =>
    change({ cadence_id, cadence_started_on: dayIn(0) }),
  );
  // The day isn't written to `stored`, so the tests check the calls instead.
  vi.mocked(setLeadCadenceDay).mockResolvedValue({ success: true });
});

test('what failed is done by the next try, and nothing twice', async () => {
  // Only the first call fails. By then the stage and the sequence are back, so the second try has
  // just the day left to do.
  vi.mocked(setLeadCadenceDay).mockResolvedValueOnce({ success: false, status: 500 });
  const undo = undoStop(before, 'unqualified');
  expect((await undo()).success).toBe(false);
  expect((await undo()).success).toBe(true);
  expect(stored).toMatchObject({ status: 'connected', cadence_id: 3 });
  // One start for two tries: the second finds the sequence already set.
  expect(vi.mocked(startLeadCadence).mock.calls).toEqual([[1, 3]]);
  // The restarted sequence begins today, whereas the old one began 14 days ago, so the day has to
  // be moved to the earlier count.
  expect(vi.mocked(setLeadCadenceDay).mock.lastCall).toEqual([1, countSequenceDay(dayIn(-14), dayIn(0))]);
});

// In the first case neither the status nor the empty sequence is left to undo, which counts as
// success. In the second the lead is off the list for another reason, so the undo is refused.
test.each<[string, Partial<Lead>, boolean]>([
  ['on another sequence', { status: 'qualified', cadence_id: 9, cadence_started_on: dayIn(-1) }, true],
  ['asked to be left alone', { status: 'do_not_contact' }, false],
])('a lead that a colleague has changed since stays as it is: %s', async (_, since, isDone) => {
  stored = { ...stored, ...since };
  const left = stored;
  expect((await undoStop(before, 'unqualified')()).success).toBe(isDone);
  expect(stored).toEqual(left);
  expect(setLeadCadenceDay).not.toHaveBeenCalled();
});
