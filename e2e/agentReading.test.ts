import { expect, test } from 'vitest';
import { visibleText } from '#desktop/host/agent/visibleText.ts';
import { openWorld } from '#testing/world.ts';

/** Each begins with what people see. */
const DESCRIPTIONS = [
  'seen<p style="display: var(--a, none)">unseen</p>',
  'seen<p data-type="none" style="display: attr(data-type type(&lt;custom-ident&gt;))">unseen</p>',
  'seen<noscript><p title="</noscript>unseen"></p></noscript>',
  'seen<desc>unseen</desc>',
  'seen<select><audio>unseen</audio></select>',
  '<p><!-- unseen -->seen &lt;b</p>',
  `${'<small><sub>'.repeat(10)}seen`,
  '<frameset>unseen',
];

test('a coding agent reads of a description what people see of it', async () => {
  const world = await openWorld();
  const page = await world.open('/gallery/formatted-text');
  const shown = page.getByTestId('rich');
  for (const description of DESCRIPTIONS) {
    await page.getByLabel('Markup').fill(description);
    expect(visibleText(description), description).toBe(await shown.innerText());
    expect(visibleText(description)).not.toContain('unseen');
  }
  await page.getByLabel('Markup').fill(DESCRIPTIONS[6]!);
  expect(await shown.getByText('seen').evaluate((text) => parseFloat(getComputedStyle(text).fontSize))).toBeGreaterThan(
    9,
  );
  await world.close();
});
