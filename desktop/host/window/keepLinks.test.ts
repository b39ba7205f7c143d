import { expect, onTestFinished, test, vi } from 'vitest';
import { createTestPlatform } from '#testing/testPlatform.ts';
import { TestWindow } from '#testing/testWindow.ts';
import { keepLinks } from './keepLinks.ts';

const OWN = ['app://./projects', 'http://localhost:4321/home', 'https://127.0.0.1/'];
const FOR_THE_SYSTEM = [
  'https://example.com/',
  'http://localhost.example.com/',
  'mailto:ann@example.com',
  'sms:+12075550134',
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
    page.press();
    expect(page.decide({ url }).action).toBe('allow');
  }
  expect(platform.shell.openExternal).not.toHaveBeenCalled();

  for (const url of [...FOR_THE_SYSTEM, ...FOR_NOBODY]) {
    page.press();
    expect(page.goTo(url)).toBe(false);
    page.press('keyDown');
    expect(page.decide({ url }).action).toBe('deny');
  }
  expect(platform.shell.openExternal.mock.calls).toEqual(FOR_THE_SYSTEM.flatMap((url) => [[url], [url]]));
});

test('a page may open an empty window to fill, without the bridge, but never become empty itself', () => {
  const { platform } = createTestPlatform();
  const { webContents } = new TestWindow({});
  keepLinks(platform, { webContents } as TestWindow);
  webContents.press();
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

test('each press opens one thing, and only for five seconds', () => {
  vi.useFakeTimers({ toFake: ['performance'] });
  onTestFinished(() => void vi.useRealTimers());
  const { platform } = createTestPlatform();
  const window = new TestWindow({});
  const page = window.webContents;
  keepLinks(platform, window);
  const opened = () => {
    for (const url of ['https://example.com/', 'app://./home', 'about:blank']) page.goTo(url);
    const decisions = Array.from({ length: 50 }, () => page.decide({ url: 'https://example.com/' }).action);
    expect(new Set(decisions)).toEqual(new Set(['deny']));
    return platform.shell.openExternal.mock.calls.splice(0).length;
  };
  expect(opened()).toBe(0);
  page.press('mouseMove');
  expect(opened()).toBe(0);
  page.press('gestureTap');
  expect(opened()).toBe(1);
  page.press();
  vi.advanceTimersByTime(4999);
  expect(opened()).toBe(1);
  page.press();
  vi.advanceTimersByTime(5000);
  expect(opened()).toBe(0);

  page.press();
  page.goTo('http://localhost:4321/sign-in');
  vi.advanceTimersByTime(60_000);
  page.goTo('https://example.com/', { by: 'will-redirect' });
  const child = new TestWindow({});
  page.emit('did-create-window', child);
  child.webContents.goTo('https://example.com/', { by: 'will-redirect' });
  expect(platform.shell.openExternal).toHaveBeenCalledTimes(2);
});
