/*
 * Turns the answer to a test send into a text and a failure flag: errors come first, then the log
 * mailer, and the rest counts as sent.
 */
import { counted } from '#core/lib/counted.ts';
import type { TestDrip } from '#core/services/onboarding.ts';

interface Outcome {
  readonly isFailure: boolean;
  readonly text: string;
}

/** What became of the tips that an operator has had sent to themselves. */
export function dripOutcome({ sent = 0, errors, email, mail }: TestDrip): Outcome {
  // These defaults replace undefined only; an empty host gets its dash further down.
  const { mailer = '?', host, from_address = '' } = mail ?? {};
  if (errors && errors.length > 0) {
    const reasons = errors.map(({ message }) => message).join(' · ');
    return { isFailure: true, text: `Sent ${sent} of 5. Errors: ${reasons}` };
  }
  // A failure even without errors, since emails that are only logged reach no inbox.
  if (mailer === 'log') {
    const text = `Mail driver is "log" on this env — ${counted(sent, 'email')} went to storage/logs/laravel.log, not your inbox. MAIL_* env vars aren't wired here.`;
    return { isFailure: true, text };
  }
  const way = `via ${mailer} (${host || '—'}) from ${from_address}`;
  return { isFailure: false, text: `Sent ${sent} ${way} to ${email ?? 'your inbox'}. Check your inbox (and spam).` };
}
