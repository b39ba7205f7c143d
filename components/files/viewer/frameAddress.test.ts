/*
 * Checks which links may be framed and that a stored name can't add parameters to the outside
 * viewer's address.
 */
import { afterEach, expect, test } from 'vitest';
import { settings } from '#core/settings.ts';
import { documentFrameAddress, linkFrameAddress } from './frameAddress.ts';

test.each([
  ['https://a.test/?b=1', 'https://a.test/?b=1'],
  ['http://a.test', undefined],
  ['javascript:alert(1)', undefined],
  ['mailto:a@a.test', undefined],
  [null, undefined],
])('the page of %s', (link, address) => {
  expect(linkFrameAddress(link)).toBe(address);
});

const { DOCUMENT_VIEWER_BASE } = settings;
// The last test writes to the shared settings object, so the base read at load is put back.
afterEach(() => void Object.assign(settings, { DOCUMENT_VIEWER_BASE }));

test('a stored name adds nothing to what the outside viewer is told', () => {
  expect(documentFrameAddress('plan.pdf')).toBeUndefined();
  Object.assign(settings, { DOCUMENT_VIEWER_BASE: 'https://viewer.test' });
  // Left as it is, each & in this name would start a new parameter, and embedded=false would come
  // before the real one.
  const { origin, searchParams } = new URL(documentFrameAddress('plan.pdf&embedded=false&a=b c')!);
  expect(origin).toBe('https://viewer.test');
  expect([...searchParams]).toEqual([
    ['url', `${location.origin}/files/plan.pdf&embedded=false&a=b%20c`],
    ['embedded', 'true'],
  ]);
});
