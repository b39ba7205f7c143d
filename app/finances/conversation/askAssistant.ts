import { now } from '#core/lib/time.ts';
import { askFinances } from '#core/services/finances.ts';
import type { Exchange } from './exchange.ts';
import { type Outcome, whyUnanswered } from './outcome.ts';

/** How many earlier questions the assistant is reminded of. */
const REMEMBERED = 5;

/** Asks in the person's own words, after what they have asked so before. None when they have signed out meanwhile. */
export async function askAssistant(
  question: string,
  earlier: readonly Exchange[],
  month: string,
): Promise<Outcome | undefined> {
  const answer = await askFinances({ question, month, history: historyOf(earlier) });
  if (answer.success) return { words: answer.answer, computedAt: now().toISOString() };
  if (answer.signedOut) return undefined;
  return { failure: whyUnanswered(answer, "The assistant couldn't answer.") };
}

function historyOf(earlier: readonly Exchange[]): Parameters<typeof askFinances>[0]['history'] {
  const answered = earlier.flatMap(({ question, outcome }) =>
    outcome && 'words' in outcome && outcome.words ? [{ question, answer: outcome.words }] : [],
  );
  return answered
    .slice(-REMEMBERED)
    .flatMap(({ question, answer }) => [
      { role: 'user', content: question } as const,
      { role: 'assistant', content: answer } as const,
    ]);
}
