import { EventEmitter } from 'node:events';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { createTestPlatform } from '#testing/testPlatform.ts';
import { TestEvent, TestWindow } from '#testing/testWindow.ts';
import type { Rect } from '../platform.ts';
import { createWindow } from './createWindow.ts';

const SIZE = { width: 1440, height: 960 };
const FULL_HD = { x: 0, y: 0, width: 1920, height: 1080 };
const LEFT_OF_IT = { x: -1920, y: 0, width: 1920, height: 1080 };
const CENTRED = { x: 240, y: 60, ...SIZE };

let userData: string;
beforeEach(() => void (userData = mkdtempSync(join(tmpdir(), 'window-'))));
afterEach(() => rmSync(userData, { recursive: true }));

function open(displays: readonly Rect[] = [FULL_HD]): TestWindow {
  return createWindow(createTestPlatform({ userData, displays }).platform, 'main', SIZE) as TestWindow;
}

test.each([
  ['on the same display', { x: 100, y: 100, width: 1200, height: 800 }, [FULL_HD], { x: 100, y: 100, ...SIZE }],
  [
    'on a second display',
    { x: -1800, y: 50, width: 1200, height: 800 },
    [FULL_HD, LEFT_OF_IT],
    { x: -1800, y: 50, ...SIZE },
  ],
  ['when that display is gone', { x: -1800, y: 50, width: 1200, height: 800 }, [FULL_HD], CENTRED],
  ['where a bar lies now', { x: 100, y: 0, width: 1200, height: 800 }, [FULL_HD], { x: 100, y: 25, ...SIZE }],
  ['one pixel beyond the edge', { x: 721, y: 100, width: 1200, height: 800 }, [FULL_HD], CENTRED],
  [
    'on a smaller display',
    { x: 900, y: 0, width: 1000, height: 700 },
    [{ ...FULL_HD, width: 1366, height: 768 }],
    { x: -37, y: 25, ...SIZE },
  ],
])('opens where it was closed: %s', (_name, closedAt, displays, opened) => {
  const first = open();
  expect(first.bounds).toEqual(CENTRED);
  first.bounds = closedAt;
  first.close();
  expect(open(displays).bounds).toEqual(opened);
});

test.each(['minimized', 'maximized'] as const)('closed while %s, it opens where it was opened before', (state) => {
  const first = open();
  first.bounds = { x: 10, y: 40, width: 800, height: 600 };
  first.close();
  const second = open();
  Object.assign(second, { state, bounds: FULL_HD }).close();
  expect(open().bounds).toMatchObject({ x: 10, y: 40 });
});

test.each(['{"window-st', 'null', '{"window-state":{"x":"1","y":0,"width":10,"height":10}}'])(
  'opens in the middle when its file holds %s, and mends it',
  (text) => {
    writeFileSync(join(userData, 'window-state-main.json'), text);
    const window = open();
    expect(window.bounds).toEqual(CENTRED);
    window.bounds = { ...CENTRED, x: 5 };
    window.close();
    expect(open().bounds.x).toBe(5);
  },
);

test.each([
  ['Keep editing', false],
  ['Discard changes', true],
])('a page with something typed in it is asked about; "%s" lets it go: %s', (answer, isLetGo) => {
  const { platform } = createTestPlatform({ userData });
  const window = createWindow(platform, 'main', SIZE) as TestWindow;
  const opened = new TestWindow({});
  window.webContents.emit('did-create-window', opened, { url: 'app://./invoice/1012' });
  platform.dialog.showMessageBoxSync.mockImplementation((_window, { buttons }) => buttons.indexOf(answer));
  for (const { webContents } of [window, opened]) {
    const event = new TestEvent();
    webContents.emit('will-prevent-unload', event);
    expect(event.isPrevented).toBe(isLetGo);
  }
});

test.each([
  ['app://./invoice/1012?autoDownload=1', true],
  ['app://./invoice/1012', false],
])('the window of %s closes with the end of its own download: %s', (url, closes) => {
  const window = open();
  const opened = new TestWindow({});
  window.webContents.emit('did-create-window', opened, { url });
  const downloads = [window, opened].map(({ webContents }) => {
    const download = new EventEmitter();
    opened.webContents.session.emit('will-download', {}, download, webContents);
    return download;
  });
  downloads[0]!.emit('done');
  expect(opened.isDestroyed()).toBe(false);
  downloads[1]!.emit('done');
  expect(opened.isDestroyed()).toBe(closes);
});
