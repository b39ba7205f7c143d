/*
 * Checks that a picture's address leads to the right file by name, path or full address.
 */
import { expect, test } from 'vitest';
import { findShownFile } from './findShownFile.ts';

const FILES = [{ filename: 'a.png' }, { file_path: '/chat/pin colours.png' }, { url: 'https://files.test/50%.png' }];

// 'data.png' ends in 'a.png' but matches nothing, because the name must follow a slash.
test.each([
  ['https://files.test/chat/data.png', -1],
  ['https://files.test/chat/a.png', 0],
  ['https://files.test/chat/pin%20colours.png', 1],
  ['https://files.test/50%.png', 2],
])('%s is file %s', (address, index) => {
  expect(findShownFile(address, FILES)).toBe(index);
});
