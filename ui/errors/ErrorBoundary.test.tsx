/*
 * Drives `ErrorBoundary` with an area that throws whatever the shared `failure` holds, so a test
 * breaks or heals the area by setting that variable before the next drawing. Reporting is mocked,
 * and the marks that stop repeated reports lie in the tab's session storage. Together the tests
 * cover the single automatic retry, the fallback, the crash dialog and the number of reports.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { ChunkLoadError } from '#core/lib/loadOnDemand.ts';
import * as support from '#core/services/support.ts';
import { ErrorBoundary } from './ErrorBoundary.tsx';

vi.mock('#core/services/support.ts', () => ({ reportClientError: vi.fn() }));
const reportClientError = vi.mocked(support.reportClientError);

/** What the area does the next times it is drawn; React itself draws a failed area twice. */
let failure: Error | undefined;

function Area() {
  if (failure) throw failure;
  return <p>Chat</p>;
}

beforeEach(() => {
  failure = undefined;
  // Two tests fail "task-chat" with "boom"; a mark left by the first would silence the report the
  // second waits for.
  sessionStorage.clear();
  // The reset also drops the mock's implementation, so its resolved answer has to be set again
  // each time.
  reportClientError.mockReset().mockResolvedValue({ success: true });
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

test('a failure that passes shows the area again and is reported once', async () => {
  failure = new Error('boom');
  const onError = vi.fn(() => {
    // The boundary calls `onError` before it retries, so the second attempt already finds the area
    // healed.
    failure = undefined;
    // The boundary has to catch this, or neither the report nor the retry after it would happen.
    throw new Error('a careless owner');
  });
  render(
    <ErrorBoundary label="task-chat" onError={onError} fallback={() => 'Broken'}>
      <Area />
    </ErrorBoundary>,
  );
  expect(screen.getByText('Chat')).toBeTruthy();
  expect(onError).toHaveBeenCalledOnce();
  await waitFor(() => expect(reportClientError).toHaveBeenCalledOnce());
  expect(reportClientError.mock.lastCall![0].error).toMatch(/\[task-chat] boom\n\n[^]*Component stack:\s+at Area/);
});

test('a failure that stays shows the fallback, whose retry can succeed, and asks once for an update', async () => {
  // The rejection also shows that a failed update check doesn't disturb the fallback.
  const checkForUpdate = vi.fn().mockRejectedValue(new Error('offline'));
  vi.stubGlobal('ipc', { checkForUpdate, getAppVersion: async () => '1.4.0' });
  failure = new Error('boom');
  render(
    <ErrorBoundary fallback={({ error, reset }) => <button onClick={reset}>{String(error)}</button>}>
      <Area />
    </ErrorBoundary>,
  );
  // The area still fails, so the click brings the same fallback back. By now the boundary has
  // caught three failures: the first, the automatic retry and this one. Only the second asked for
  // an update.
  fireEvent.click(screen.getByText('Error: boom'));
  expect(screen.getByText('Error: boom')).toBeTruthy();
  expect(checkForUpdate).toHaveBeenCalledOnce();
  failure = undefined;
  fireEvent.click(screen.getByText('Error: boom'));
  expect(screen.getByText('Chat')).toBeTruthy();
  await waitFor(() => expect(reportClientError).toHaveBeenCalledOnce());
  expect(reportClientError.mock.lastCall![0].error).toMatch(/^Platform: desktop v1\.4\.0/);
});

test('a part that could not be loaded shows the fallback at once and is not reported', async () => {
  // For this kind of error the boundary calls `onError` and then stops: no report, no retry, and
  // the fallback appears although nothing has been retried yet.
  failure = new ChunkLoadError('Failed to fetch dynamically imported module');
  const onError = vi.fn();
  render(
    <ErrorBoundary onError={onError} fallback={() => 'Broken'}>
      <Area />
    </ErrorBoundary>,
  );
  expect(screen.getByText('Broken')).toBeTruthy();
  expect(onError).toHaveBeenCalledOnce();
  expect(sessionStorage).toHaveLength(0);
});

test('the same failure is reported for each area, but not again in this tab', async () => {
  failure = new Error('boom');
  const broken = (label: string) =>
    render(
      <ErrorBoundary label={label}>
        <Area />
      </ErrorBoundary>,
    );
  // With neither `fallback` nor `onReset` a broken area leaves nothing on the page.
  expect(broken('task-chat').container.innerHTML).toBe('');
  // Each boundary catches its failure twice, so "task-chat" has failed four times by now, for one
  // report.
  broken('task-chat');
  await waitFor(() => expect(reportClientError).toHaveBeenCalledOnce());
  broken('project-chat');
  await waitFor(() => expect(reportClientError).toHaveBeenCalledTimes(2));
  expect(sessionStorage).toMatchObject({
    '__tlm_err_task-chat:boom': expect.any(String),
    '__tlm_err_project-chat:boom': expect.any(String),
  });
});

test.each([
  ['Close', () => fireEvent.click(screen.getByRole('button', { name: 'Close' }))],
  ['Escape', () => fireEvent.keyDown(screen.getByRole('button', { name: 'Close' }), { key: 'Escape' })],
  ['a click beside it', () => fireEvent.click(screen.getByRole('alertdialog').closest('.fixed')!)],
])('the crash dialog ends by %s: the area is tried again and its owner told', (_way, close) => {
  failure = new Error('boom');
  const onReset = vi.fn();
  // React events climb the component tree, even out of a portal, so clicks in the dialog could
  // otherwise reach this handler around the boundary.
  const onOuterClick = vi.fn();
  render(
    <div role="none" onClick={onOuterClick}>
      <ErrorBoundary fallbackTitle="This chat couldn't open" onReset={onReset}>
        <Area />
      </ErrorBoundary>
    </div>,
  );
  // A click inside the dialog, away from its button, must not close it.
  fireEvent.click(screen.getByRole('alertdialog', { name: "This chat couldn't open" }).querySelector('h2')!);
  expect(onReset).not.toHaveBeenCalled();
  // Has to come before closing, which draws the area again at once; it would fail anew and bring
  // the dialog back.
  failure = undefined;
  close();
  expect(screen.queryByRole('alertdialog')).toBeNull();
  expect(screen.getByText('Chat')).toBeTruthy();
  expect(onReset).toHaveBeenCalledOnce();
  expect(onOuterClick).not.toHaveBeenCalled();
});
