/*
 * Renders the whole board once, then single designs, and compares their visible text. The board
 * test guards the number of designs and samples and that no indicator is empty; the tables go
 * through `draw`, which looks up a design by key and a sample by id. Since ids come from the order
 * of the samples, moving a row there changes what the expectations here refer to.
 */
import { render, screen, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test } from 'vitest';
import ContractProgressGallery from './page.tsx';
import { TONE_STYLES } from './palette.ts';
import { MOCK_CONTRACT_ROWS } from './samples.ts';
import { PROGRESS_VARIANTS } from './variants.ts';

test('draws 37 designs of the same 13 samples, without the store', async () => {
  render(<ContractProgressGallery />);
  // A section counts as a region only because it has an accessible name, so the aria-label on each
  // card is needed here.
  const designs = screen.getAllByRole('region');
  const lines = designs.map((design) => within(design).getAllByRole('listitem'));
  expect(lines.map(({ length }) => length)).toEqual(Array(37).fill(13));
  // The first child of a line holds the indicator; empty markup there means that a design drew
  // nothing for that sample.
  expect(lines.flat().filter((line) => line.firstElementChild!.innerHTML === '')).toEqual([]);

  // This sample has no `remaining`, so its tooltip is the metric alone, without the separator.
  const first = lines[0]![0]!;
  expect([first.title, first.textContent]).toEqual([
    'This week: 12 / 15 hrs',
    expect.stringContaining('This week: 12 / 15 hrs'),
  ]);
  // The metric starts out visible, so one click hides it; the tooltip is an attribute and does not
  // count as text.
  await userEvent.click(screen.getByRole('checkbox'));
  expect(first.textContent).not.toContain('This week: 12 / 15 hrs');
});

/**
 * Hands over the style of the sample's own tone, as the page does. An unknown key or id fails at
 * the property access.
 */
function draw(key: string, id: number): HTMLElement {
  const sample = MOCK_CONTRACT_ROWS.find((row) => row.id === id)!;
  const variant = PROGRESS_VARIANTS.find((one) => one.key === key)!;
  return render(variant.draw(sample, TONE_STYLES[sample.state])).container;
}

test.each([
  ['pill-solid', 8, '—'],
  ['large-count', 8, '0 %'],
  ['delta-text', 3, '↑'],
  ['pace-text', 8, '0% now, 0% EOM'],
  ['pace-arrow', 8, '↓ 100% short'],
  ['pace-arrow', 2, '✓ on track'],
  ['pace-arrow', 9, '↑ 45% over'],
  ['pace-delta-bar', 8, '—'],
  ['action-chip', 8, '—'],
  ['action-chip', 13, 'Ease up'],
  ['action-chip', 12, 'Push (+1%)'],
  ['elapsed-ring', 8, '—'],
  ['gap-text', 6, '-8% vs pace'],
  ['gap-text', 13, '+24% vs pace'],
  ['worker-hours-text', 3, '1.5 hrs over this week'],
  ['worker-hours-text', 10, '16.0 hrs left · behind pace'],
  ['bar-hours-left', 1, '3.0 hrs left'],
  ['bar-hours-left', 8, '—'],
  ['bar-hours-left', 9, '6.8 hrs over'],
  ['bar-hours-left', 13, '5.0 hrs left · projected 8.1 over'],
])('%s says of sample %i: %s', (key, sample, text) => {
  // Trimming matters for 'delta-text', which leaves a space after the arrow when there is no
  // `remaining`.
  expect(draw(key, sample).textContent.trim()).toBe(text);
});

// Each render has its own container, so the three counts do not mix; 145 percent gives 14.5,
// rounded to 15.
test('lights a pip for each tenth, also over the limit', () => {
  const lit = (sample: number) => draw('overage-segmented', sample).querySelectorAll('[data-lit=true]').length;
  expect([1, 5, 9].map(lit)).toEqual([8, 13, 15]);
});
