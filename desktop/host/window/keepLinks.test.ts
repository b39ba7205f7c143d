import { expect, test } from 'vitest';
import { createTestPlatform } from '#testing/testPlatform.ts';
import { TestWindow } from '#testing/testWindow.ts';
import { keepLinks } from './keepLinks.ts';

const OWN = ['app://./projects', 'http://localhost:4321/home', 'https://127.0.0.1/'];
const FOR_THE_SYSTEM = [
  'https://example.com/',
  'http://localhost.example.com/',
  'mailto:ann@example.com',
  'tel:+4912345',
];
const FOR_NOBODY = [
  'file:///home/ann/notes.txt',
  'smb://server/share',
  'javascript:alert(1)',
  'data:text/html,x',
  'no address',
];

test.each(['the window', 'a window that its page opened'])('links of %s stay with us or go to the system', (which) => {
  const { platform } = createTestPlatform();
  const main = new TestWindow({});
  keepLinks(platform, main);
  const opened = new TestWindow({});
  main.webContents.emit('did-create-window', opened);
  const page = (which === 'the window' ? main : opened).webContents;

  for (const url of OWN) {
    expect(page.goTo(url)).toBe(true);
    expect(page.decide({ url }).action).toBe('allow');
  }
  expect(platform.shell.openExternal).not.toHaveBeenCalled();

  for (const url of [...FOR_THE_SYSTEM, ...FOR_NOBODY]) {
    expect(page.goTo(url)).toBe(false);
    expect(page.decide({ url }).action).toBe('deny');
  }
  expect(platform.shell.openExternal.mock.calls).toEqual(FOR_THE_SYSTEM.flatMap((url) => [[url], [url]]));
});

test('a page may open an empty window to fill, without the bridge, but never become empty itself', () => {
  const { platform } = createTestPlatform();
  const { webContents } = new TestWindow({});
  keepLinks(platform, { webContents } as TestWindow);
  const decision = webContents.decide({ url: 'about:blank' });
  expect(decision).toMatchObject({ action: 'allow' });
  const inherited = { preload: '/program/app/bridge.cjs' };
  const given = decision.action === 'allow' ? decision.overrideBrowserWindowOptions?.webPreferences : undefined;
  expect({ ...inherited, ...given }.preload).toBeUndefined();
  expect(webContents.goTo('about:blank')).toBe(false);
});

test('a server cannot lead the page elsewhere, only a frame within it', () => {
  const window = new TestWindow({});
  keepLinks(createTestPlatform().platform, window);
  expect(window.webContents.goTo('https://example.com/', { by: 'will-redirect' })).toBe(false);
  expect(window.webContents.goTo('https://example.com/', { by: 'will-redirect', isMainFrame: false })).toBe(true);
});
