/*
 * Checks which edits make `confirmMails` look at a blank e-mail again.
 */
import { expect, test } from 'vitest';
import { sampleCadenceStep } from '#testing/samples/lead.ts';
import { confirmMails } from './confirmMails.ts';

test('an e-mail that was blank before holds up nothing, unless it is to go out at another time', async () => {
  const blank = sampleCadenceStep({ channel: 'email', day_offset: 4, body: ' ' });
  const steps = [blank];
  const stored = { sequence: { id: 1, name: 'New', is_default: true, sends_automatically: true, steps }, steps };
  // Only the label differs, which isn't compared, so the e-mail counts as unchanged.
  expect(await confirmMails(stored, [{ ...blank, label: 'Second mail' }])).toBeUndefined();
  // Moving from offset 4 to 0 counts as a change, and the blank text is refused before any
  // question.
  const moved = await confirmMails(stored, [{ ...blank, day_offset: 0 }]);
  expect(moved).toMatchObject({ message: expect.stringContaining('“Step 1” has no message yet.') });
});
