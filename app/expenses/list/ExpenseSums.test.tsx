/*
 * Renders the sums in two presentation modes and checks which amounts are readable and which are
 * dots. Whitespace is collapsed first, so that the patterns don't depend on the markup.
 */
import { expect, test } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { textOnScreen } from '#testing/textOnScreen.ts';
import { ExpenseSums } from './ExpenseSums.tsx';

/**
 * With draws of 3 these add up to 108. A readable total would give the draws away: 108 - 100 - 5 =
 * 3.
 */
const byKind = { overhead: 10, labor: 20, resale: 30, pass_through: 40, transfer: 5, real_cost: 100 };

test.each([
  ['worker', 3, /•{3} total.*overhead \$10.00.*real cost \$100.00.*draws •{3}/],
  ['worker', 0, /\$108.00 total.*draws •{3}/],
  ['client', 3, /^[^$]+$/],
] as const)('with presentation mode "%s" and draws of $%d, the sums read %s', (presentationMode, owner_draw, text) => {
  const totals = { count: 9, sum: 108, by_kind: { ...byKind, owner_draw } };
  const { container } = renderInApp(<ExpenseSums totals={totals} isLoading={false} />, { state: { presentationMode } });
  expect(textOnScreen(container).replace(/\s+/g, ' ')).toMatch(text);
});
