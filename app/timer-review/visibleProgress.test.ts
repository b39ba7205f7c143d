import { expect, test } from 'vitest';
import { visibleProgress } from './visibleProgress.ts';

const price = '10 hrs • $1,000 • +50% profit';

test.each([
  ['profit', price, '10 hrs • $1,000', ''],
  ['clientRate', price, '10 hrs • +50% profit', 'danger'],
  ['clientRate', '$900 of $1000', '', 'danger'],
  ['clientRate', '8 of 8 hrs · week of Dec 21', '8 of 8 hrs · week of Dec 21', 'danger'],
])('without the %s, "%s" is "%s"', (hidden, label, shown, color) => {
  const progress = { color: 'danger', label, pct: 90 };
  expect(visibleProgress(progress, (kind) => kind === hidden)).toEqual({ color, label: shown, pct: 90 });
});
