/*
 * Checks when a message counts as markup, which depends on who speaks in it. The same kind of text
 * goes in once as a person's, where a tag has to come first, and once as the program's, where it
 * may stand anywhere. The last test holds the reading of very long texts to a time limit.
 */
import { expect, test } from 'vitest';
import { isFormatted } from './isFormatted.ts';

const SOMEBODY = { company_user_id: 7, type: null, is_system: false };
/**
 * An id of null marks the program; one that is left out does not.
 */
const PROGRAM = { ...SOMEBODY, company_user_id: null };

test.each([
  ['<p>Hello</p>', true],
  ['\n <P class="a">Hello</P>', true],
  ['<img src="/map.png" title="loaded">', true],
  ['<table><tbody><tr><td>1</td></tr></tbody></table>', true],
  ['<span data-type="mention" data-id="7" data-label="Q > 3">@Q > 3</span> see here', true],
  ['<br/>x', true],
  ['Use <div> for the box', false],
  ['</div> is missing', false],
  ['<b and c', false],
  ['<script>x</script> <b>y</b>', false],
  ['<!-- <p>old</p> -->', false],
  ['', false],
])('whether %j, written by somebody, is formatted: %s', (message, expected) => {
  expect(isFormatted({ ...SOMEBODY, message })).toBe(expected);
  expect(isFormatted({ message })).toBe(expected); // as a quote tells it
});

test.each([
  ["Mara changed 'detail' to <p>The map</p>", true],
  ['x<br/>y', true],
  ['a < b > c', false],
  ['List<pre', false],
])('whether %j, written by the program, is formatted: %s', (message, expected) => {
  expect(isFormatted({ ...PROGRAM, message })).toBe(expected);
  // The type alone makes it the program's, even with a user's id.
  expect(isFormatted({ ...SOMEBODY, type: 'task_updated', message })).toBe(expected);
});

// Millions of unfinished pieces would show a pattern that starts over at each letter. Without an
// author these texts are read as a person's, and the limit covers all eight readings together.
test('a hostile text is read at once', () => {
  const start = performance.now();
  for (const part of ['<p ', ' ', '""', 'a']) {
    expect(isFormatted({ message: part.repeat(3_000_000) })).toBe(false);
    expect(isFormatted({ message: `<p ${part.repeat(3_000_000)}` })).toBe(false);
  }
  expect(performance.now() - start).toBeLessThan(5000);
});
