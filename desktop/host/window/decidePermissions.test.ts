import { expect, test } from 'vitest';
import { TestPage } from '#testing/testWindow.ts';
import { decidePermissions } from './decidePermissions.ts';
import { notePress } from './presses.ts';

const OURS = 'app://./projects';
const DEVELOPED = 'http://localhost:5173/home';

/** What a page is granted, as it asks and as it only looks. */
function granted(
  permission: string,
  requestingUrl: string,
  { isMainFrame = true, externalURL = '', isPressed = true } = {},
) {
  const page = new TestPage();
  decidePermissions(page.session, 'http://localhost:5173');
  const answers: boolean[] = [];
  if (isPressed) notePress(page);
  const answer = (isGranted: boolean) => void answers.push(isGranted);
  page.decidePermission(page, permission, answer, { isMainFrame, requestingUrl, externalURL });
  return [...answers, page.checkPermission(page, permission, '', { isMainFrame, requestingUrl })];
}

test.each([
  { permission: 'clipboard-sanitized-write', ours: true, others: false },
  { permission: 'notifications', ours: true, others: false },
  { permission: 'loopback-network', ours: true, others: false },
  { permission: 'fullscreen', ours: true, others: true },
  ...['clipboard-read', 'media', 'display-capture', 'geolocation', 'hid', 'unknown'].map((permission) => ({
    permission,
    ours: false,
    others: false,
  })),
])('$permission: our page $ours, others and frames $others', ({ permission, ours, others }) => {
  for (const url of [OURS, DEVELOPED]) {
    expect(granted(permission, url)).toEqual([ours, ours]);
    expect(granted(permission, url, { isMainFrame: false })).toEqual([others, others]);
  }
  for (const url of ['http://localhost:8080/', 'about:blank', '']) {
    expect(granted(permission, url)).toEqual([others, others]);
  }
  expect(granted(permission, 'https://viewer.example.com/', { isMainFrame: false })).toEqual([others, others]);
});

test.each([
  ['https://example.com/', true],
  ['mailto:ann@example.com', true],
  ['sms:+12075550134?&body=Hello', true],
  ['smb://server/share', false],
  ['no address', false],
])('the system is asked to open %s: %s', (externalURL, isAsked) => {
  const [asked] = granted('openExternal', 'https://viewer.example.com/', { isMainFrame: false, externalURL });
  expect(asked).toBe(isAsked);
  const unpressed = { isMainFrame: false, externalURL, isPressed: false };
  expect(granted('openExternal', 'https://viewer.example.com/', unpressed)[0]).toBe(false);
});
