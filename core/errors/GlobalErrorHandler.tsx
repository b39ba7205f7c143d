/*
 * Listens on the window for uncaught errors and unhandled promise rejections, and sends each to
 * two places: an alert through the relay and a report to the support team. Both are started
 * without waiting, as neither rejects. It also notes the route on mounting and on history steps,
 * so that a report can list what came before.
 */
import { useEffect } from 'react';
import { readSession } from '../session/session.ts';
import { sendFrontendErrorAlert } from './alerts.ts';
import { addBreadcrumb } from './breadcrumbs.ts';
import { captureClientError } from './captureClientError.ts';
import { textOf } from './errorText.ts';
import { installConsoleErrorHook } from './installConsoleErrorHook.ts';
import { routePattern } from './routePattern.ts';

/** Reports what nobody caught. Draws nothing; mounted once. */
export function GlobalErrorHandler() {
  useEffect(() => {
    // Comes without a counterpart in the cleanup: the hook stays for the page, and a second call
    // returns at once.
    installConsoleErrorHook();
    noteRoute();
    window.addEventListener('popstate', noteRoute);
    window.addEventListener('error', handleError);
    window.addEventListener('unhandledrejection', handleRejection);
    return () => {
      window.removeEventListener('popstate', noteRoute);
      window.removeEventListener('error', handleError);
      window.removeEventListener('unhandledrejection', handleRejection);
    };
  }, []);
  return null;
}

function noteRoute(): void {
  addBreadcrumb('route', location.pathname);
}

function handleError(event: ErrorEvent): void {
  // No failure: where one change of size leads to another, the browser tells of the rest with the next frame.
  if (event.message.startsWith('ResizeObserver loop')) return;
  // Some error events carry no error object; the event then stands in, since it has a message too.
  const error: unknown = event.error ?? event;
  // The words "caught by GlobalErrorHandler" make the console hook skip this line. Worded
  // otherwise, the same failure would be reported twice.
  console.error('Unhandled error caught by GlobalErrorHandler:', error);
  sendAlert(error, 'Global Error Handler');
  void captureClientError({
    source: 'window.onerror',
    error,
    context: event.filename && `at ${event.filename}:${event.lineno || '?'}:${event.colno || '?'}`,
  });
}

function handleRejection({ reason }: PromiseRejectionEvent): void {
  console.error('Unhandled promise rejection caught by GlobalErrorHandler:', reason);
  const source = 'unhandledrejection';
  const component = 'Global Promise Rejection Handler';
  if (reason instanceof Error) {
    sendAlert(reason, component);
    void captureClientError({ source, error: reason });
    return;
  }
  // Anything can be rejected with, even null, which has no message or stack. Its text is wrapped
  // in an Error, so null is told as "null" with the context "Rejected with null (null)".
  const text = textOf(reason);
  sendAlert(new Error(text), component);
  void captureClientError({
    source,
    error: new Error(`${text} (rejected on ${routePattern()})`),
    context: `Rejected with ${reason === null ? 'null' : typeof reason} (${text.slice(0, 100)})`,
  });
}

function sendAlert(error: unknown, component: string): void {
  void sendFrontendErrorAlert({ error, component, userId: readSession()?.user_id ?? 'Anonymous' });
}
