import { expect, test } from 'vitest';
import { choose, createTestPlatform, readMenu } from '#testing/testPlatform.ts';
import { TestWindow } from '#testing/testWindow.ts';
import { offerContextMenu } from './contextMenu.ts';

function rightClick(under: Parameters<TestWindow['webContents']['rightClick']>[0]) {
  const test = createTestPlatform();
  const window = new TestWindow({});
  offerContextMenu(test.platform, window);
  window.webContents.rightClick(under);
  return test;
}

const canAll = { canCut: true, canCopy: true, canPaste: true, canSelectAll: true };
const canNothing = { canCut: false, canCopy: false, canPaste: false, canSelectAll: false };

test.each([
  [{ selectionText: ' \n' }, undefined],
  [{ isEditable: true, editFlags: canNothing }, undefined],
  [{ selectionText: 'a word' }, ['copy']],
  [{ isEditable: true, editFlags: { ...canNothing, canPaste: true } }, ['paste']],
  [
    { linkURL: 'https://example.com', selectionText: 'a word', isEditable: true, editFlags: canAll },
    ['Copy Link', 'Open Link in Browser', '-', 'copy', '-', 'cut', 'copy', 'paste', 'selectAll'],
  ],
  [{ linkURL: 'app://./projects' }, ['Copy Link']],
])('offers for %j %j', (under, items) => {
  const { menus } = rightClick(under);
  expect(menus.map(readMenu)).toEqual(items ? [items] : []);
});

test.each([
  ['mailto:ann@example.com?subject=Hello', 'Copy Email Address', 'ann@example.com', 'Send Email…'],
  ['sms:+4912345?&body=Hello', 'Copy Phone Number', '+4912345', 'Send Message…'],
  ['tel:+4912345', 'Copy Phone Number', '+4912345', 'Call…'],
  ['https://example.com/?a=1', 'Copy Link', 'https://example.com/?a=1', 'Open Link in Browser'],
])('of %s, "%s" copies %s and "%s" opens the whole', (linkURL, copy, copied, open) => {
  const { menus, platform } = rightClick({ linkURL });
  choose(menus[0]!, copy);
  expect(platform.clipboard.writeText).toHaveBeenCalledWith(copied);
  choose(menus[0]!, open);
  expect(platform.shell.openExternal).toHaveBeenCalledWith(linkURL);
});
