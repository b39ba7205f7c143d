/*
 * Drives the mounted handler through window events and console calls, and checks what leaves by
 * two ways: alerts, read from the body of a faked fetch, and reports, read from a mocked support
 * service. Fake timers decide when the one-second batch of console errors goes out. The handler's
 * modules load once for the file, so the console hook and the report counters live on from test to
 * test, while mocks, session and route are set anew before each.
 */
import { cleanup, render } from '@testing-library/react';
import { StrictMode } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ChunkLoadError } from '../lib/loadOnDemand.ts';
import * as support from '../services/support.ts';
import { GlobalErrorHandler } from './GlobalErrorHandler.tsx';
import { leaveOutOfConsoleReports } from './installConsoleErrorHook.ts';

vi.mock('../services/support.ts', () => ({ reportClientError: vi.fn() }));
const reportClientError = vi.mocked(support.reportClientError);

const relay = vi.fn<typeof fetch>();
const written = vi.fn();
/** The hook stays for the page, so what it calls is there before it. */
console.error = written;

const alerts = () => relay.mock.calls.map(([, request]) => JSON.parse(String(request?.body)));
/**
 * A report is parts joined by blank lines. The slice skips the platform and keeps the message and
 * the part after it.
 */
const reports = () => reportClientError.mock.calls.map(([{ error }]) => error.split('\n\n').slice(1, 3));
/**
 * Advancing by 0 ms lets waiting promise callbacks run without moving the clock.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', relay.mockReset().mockRejectedValue(new TypeError('no relay')));
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  reportClientError.mockReset().mockResolvedValue({ success: true });
  // Without a session captureClientError returns early, so the tests that expect a report need
  // this one.
  localStorage.setItem('userData', '{"user_id":1,"access_token":"t"}');
  history.replaceState(null, '', '/tasks/123');
  // StrictMode runs effects, their cleanup and the effects again in development. A listener that
  // the cleanup missed would show as a second alert.
  render(<GlobalErrorHandler />, { wrapper: StrictMode });
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

/**
 * The handler reads nothing but the reason, so a plain event that carries one will do.
 */
const reject = (reason: unknown) =>
  window.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason }) as PromiseRejectionEvent);

test('an uncaught error gives one alert and one report, and a missing relay nothing more', async () => {
  const error = new Error('boom');
  window.dispatchEvent(new ErrorEvent('error', { error, filename: 'a.js', lineno: 4 }));
  // Twice the batch time, so a second report by way of the console hook would have shown up by
  // now.
  await vi.advanceTimersByTimeAsync(2000);
  // No column is given, so colno is 0 and is written as a question mark.
  expect(reports()).toEqual([['[window.onerror] boom', 'at a.js:4:?']]);
  expect(alerts()).toHaveLength(1);
  expect(alerts()[0].blocks[1].fields.map(({ text }: { text: string }) => text)).toEqual(
    expect.arrayContaining(['*Error:*\nError: boom', '*Component:*\nGlobal Error Handler', '*User ID:*\n1']),
  );
});

test('what browsers say of sizes that change one another is no error', async () => {
  const message = 'ResizeObserver loop completed with undelivered notifications.';
  window.dispatchEvent(new ErrorEvent('error', { message }));
  await vi.advanceTimersByTimeAsync(2000);
  expect([reports(), alerts()]).toEqual([[], []]);
});

test.each([
  ['boom', 'boom', 'string (boom)'],
  [null, 'null', 'null (null)'],
  [Object.create(null), '[object without a text]', 'object ([object without a text])'],
])('a promise rejected with %s is reported with its kind and page', async (reason, text, kind) => {
  reject(reason);
  await settle();
  expect(reports()).toEqual([[`[unhandledrejection] ${text} (rejected on /tasks/:id)`, `Rejected with ${kind}`]]);
});

test('signed out, or when a part could not be loaded, only the alert goes out', async () => {
  reject(new ChunkLoadError('Failed to fetch dynamically imported module'));
  // The first rejection was already handled while signed in, so its report was dropped for being a
  // failed load; the next one is dropped for want of a session.
  localStorage.removeItem('userData');
  reject(new Error('later'));
  await settle();
  expect(alerts()).toHaveLength(2);
  expect(alerts()[1].blocks[1].fields[3].text).toBe('*User ID:*\nAnonymous');
  expect(reportClientError).not.toHaveBeenCalled();
});

test('console errors of a second are reported together, each message once', async () => {
  // Ten equal messages share one key in the batch and become one entry.
  for (let n = 0; n < 10; n++) console.error('Saving failed:', { id: 7, token: 's3cret' });
  console.error('Second thing', new Error('inner'));
  console.error('Warning: for developers');
  console.error('[ErrorBoundary:chat]', new Error('told by the boundary'));
  console.error({ id: 7 });
  const caught = new Error('told by the boundary');
  leaveOutOfConsoleReports(caught);
  console.error(caught);
  console.error(new ChunkLoadError('Importing a module script failed.'));
  await vi.advanceTimersByTimeAsync(999);
  expect(reportClientError).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  // Where an Error is among the values, its message replaces the whole text: "inner" remains and
  // "Second thing" is gone.
  expect(reports().map(([message]) => message)).toEqual([
    '[console.error] Saving failed: {"id":7,"token":"[redacted]"}',
    '[console.error] inner',
  ]);
  expect(written).toHaveBeenCalledWith('Warning: for developers');
});
