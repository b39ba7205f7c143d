/*
 * Compares what visibleText makes of a description with what the browser really shows of it, and
 * checks that deep nesting leaves text readable. The tests share one gallery page, opened once,
 * and each fills its own markup into the same field through `show`.
 */
import type { Locator } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { visibleText } from '#desktop/host/agent/visibleText.ts';
import { openWorld, type World } from '#testing/world.ts';

let world: World;
let shown: Locator;
let show: (description: string) => Promise<void>;
beforeAll(async () => {
  world = await openWorld();
  const page = await world.open('/gallery/formatted-text');
  shown = page.getByTestId('rich');
  show = (description) => page.getByLabel('Markup').fill(description);
});
afterAll(() => world.close());

test.each([
  'seen<p style="display: n\\6fne">unseen</p>',
  'seen<noscript><p title="</noscript>unseen"></p></noscript>',
  'seen<desc>unseen</desc>',
  'seen<select><audio>unseen</audio></select>',
  '<p><!-- unseen -->seen &lt;b</p>',
  '<frameset>seen',
])('a coding agent reads what people see: %s', async (description) => {
  await show(description);
  expect(visibleText(description)).toBe(await shown.innerText());
  // Equality alone would also hold if both sides contained the hidden word.
  expect(visibleText(description)).not.toContain('unseen');
});

test.each(['<small><sup>', '<blockquote>', '<ul><li>'])(
  'people can read a text however often it stands in %s',
  async (tags) => {
    // Forty levels deep, each level's shrinking, indent or margin would add up if nothing limited
    // it.
    await show(`${tags.repeat(40)}text`);
    const place = (await shown.getByText('text').last().boundingBox())!;
    const around = (await shown.boundingBox())!;
    expect(place.height).toBeGreaterThan(10);
    // The text must begin at least 30 pixels before the right edge of its box.
    expect(place.x).toBeLessThan(around.x + around.width - 30);
    expect(Math.abs(place.y - around.y)).toBeLessThan(20);
  },
);
