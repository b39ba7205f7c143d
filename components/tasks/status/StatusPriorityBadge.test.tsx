/*
 * Checks which values the badge shows and on what ground.
 */
import { expect, test } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { StatusPriorityBadge } from './StatusPriorityBadge.tsx';

// Known names get their colour, a count above zero has none set inline, and undefined means no
// badge was drawn.
test.each([
  ['high', 'high', '#f1416c20'],
  ['in-progress', 'in-progress', '#FFA50020'],
  [3, '3', ''],
  [0, '', undefined],
  ['', '', undefined],
  ['regular', '', undefined],
])('%j shows "%s"', (value, text, ground) => {
  const { container } = renderInApp(<StatusPriorityBadge value={value} />);
  expect(container.firstChild!.textContent).toBe(text);
  expect(container.querySelector('span')?.style.backgroundColor).toBe(ground);
});
