/*
 * Checks whom a mail's copies go to, how it greets the client and how its text is wrapped for
 * mailing.
 */
import { expect, test } from 'vitest';
import { copiesOf, firstBody, mailBody } from './mailForm.ts';

test.for([
  [['a@demo.test'], ' b@demo.test ', ['a@demo.test', 'b@demo.test']],
  [['a@demo.test'], '  ', ['a@demo.test']],
  [[], '', []],
])('copies go to %j and %j', ([copies, nextCopy, all]) => {
  expect(copiesOf({ copies: copies as string[], nextCopy: nextCopy as string })).toEqual(all);
});

test('a mail greets whoever stands for the client, by letters that are no markup', () => {
  expect(firstBody({ name: 'Bolts', representative_name: null })).toContain('<h4>Dear Bolts</h4>');
  expect(firstBody({ name: 'Bolts', representative_name: 'Ann <Lee>' })).toContain('<h4>Dear Ann &lt;Lee&gt;</h4>');
  // The dot in this pattern matches no line break, so the styles have to stay on one line.
  expect(mailBody('<p>Hi</p><p></p>')).toMatch(/^<style>.*<\/style><p>Hi<\/p><br \/>$/);
});
