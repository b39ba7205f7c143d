/*
 * Runs dripOutcome on answers with errors, with the log mailer, with no fields and with full
 * details.
 */
import { expect, test } from 'vitest';
import { dripOutcome } from './dripOutcome.ts';

const errors = [{ message: 'No template' }, { message: 'Quota used up' }];

// The first row has errors and the log mailer at once, which fixes that errors are told first.
// Texts are matched in part, so a row can give just the piece that matters.
test.each([
  [{ sent: 3, errors, mail: { mailer: 'log' } }, true, 'Sent 3 of 5. Errors: No template · Quota used up'],
  [{ sent: 1, mail: { mailer: 'log' } }, true, 'on this env — 1 email went to '],
  [{ sent: 5, errors: [], mail: { mailer: 'log' } }, true, 'on this env — 5 emails went to '],
  [{}, false, 'Sent 0 via ? (—) from  to your inbox. Check your inbox (and spam).'],
  [
    { sent: 5, email: 'lena@demo.test', mail: { mailer: 'smtp', host: 'mx.test', from_address: 'hi@demo.test' } },
    false,
    'Sent 5 via smtp (mx.test) from hi@demo.test to lena@demo.test. Check your inbox (and spam).',
  ],
])('the answer %o is told as it is', (answer, isFailure, text) => {
  expect(dripOutcome(answer)).toEqual({ isFailure, text: expect.stringContaining(text) });
});
