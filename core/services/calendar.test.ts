import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { endSession, startSession } from '../session/session.ts';
import { connectCalendar, disconnectCalendar, getCalendarEvents, getCalendarStatus } from './calendar.ts';

vi.mock('../errors/alerts.ts', () => ({ sendApiErrorAlert: vi.fn() }));

const server = vi.fn<typeof fetch>();
const answer = (body: object, status = 200) => server.mockResolvedValueOnce(Response.json(body, { status }));

beforeEach(() => {
  vi.stubGlobal('fetch', server.mockReset());
  for (const level of ['error', 'group'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  startSession(sampleUserData({ access_token: 'old', refresh_token: 'r1' }));
});

afterEach(() => {
  endSession();
  vi.unstubAllGlobals();
});

const ada = { id: 3, email: 'ada@a.test', label: null };

test.each([
  [{}, 200, { connected: false, email: null, connections: [] }],
  [{ connected: 1, connections: [ada] }, 200, { connected: true, email: 'ada@a.test', connections: [ada] }],
  [{ connected: true, email: 'x@a.test' }, 200, { connected: true, email: 'x@a.test', connections: [] }],
  [{ connected: true, connections: [ada] }, 422, { connected: false, email: null, connections: [] }],
])('the status %j, sent with %i, means %j', async (body, status, expected) => {
  answer(body, status);
  expect(await getCalendarStatus()).toMatchObject({ success: status === 200, ...expected, configured: true });
});

test('a day without events is another one than a calendar that cannot be read', async () => {
  const call = { start: '2026-03-02T09:00:00', end: '2026-03-02T09:30:00', title: 'Call' };
  answer({ events: [call] });
  expect(await getCalendarEvents('2026-03-02')).toMatchObject({ success: true, events: [call] });
  answer({});
  expect(await getCalendarEvents('2026-03-02')).toMatchObject({ success: true, events: [] });
  answer({ events: [call] }, 422);
  expect(await getCalendarEvents('2026-03-02', 7)).toMatchObject({ success: false });
});

test('the calendar to disconnect is still named when the session had to be renewed', async () => {
  answer({}, 401);
  answer({ access_token: 'new' });
  answer({});
  expect(await disconnectCalendar(7)).toEqual({ success: true });
  const deleted = server.mock.calls.filter(([, init]) => init?.method === 'DELETE').map(([url]) => url);
  expect(deleted).toEqual(['/api/calendar/disconnect?id=7', '/api/calendar/disconnect?id=7']);
});

test('the consent page opens in the system browser, or else in a new tab', async () => {
  const url = 'https://accounts.test/consent';
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  answer({ url });
  expect(await connectCalendar()).toEqual({ desktop: true, address: url });
  expect(open).toHaveBeenCalledExactlyOnceWith(url, '_blank', 'noopener');

  const openExternal = vi.fn(async () => ({ success: true, error: '' }));
  vi.stubGlobal('ipc', { openExternal });
  answer({ url });
  expect(await connectCalendar()).toEqual({ desktop: true, address: url });
  expect(openExternal).toHaveBeenCalledExactlyOnceWith(url);
  openExternal.mockResolvedValueOnce({ success: false, error: 'No browser' });
  answer({ url });
  await expect(connectCalendar()).rejects.toThrow('No browser');
  expect(open).toHaveBeenCalledOnce();
});

test.each([
  [{ message: 'Ask your owner' }, 422, 'Ask your owner'],
  [{}, 200, "Google Calendar isn't configured on this server."],
  [{ url: 'http://accounts.test/consent' }, 200, "Google Calendar isn't configured on this server."],
])('no page opens for %j', async (body, status, text) => {
  const open = vi.spyOn(window, 'open');
  answer(body, status);
  await expect(connectCalendar()).rejects.toMatchObject({
    message: expect.stringContaining(text),
    code: 'GOOGLE_CALENDAR_NOT_CONFIGURED',
  });
  expect(open).not.toHaveBeenCalled();
});
