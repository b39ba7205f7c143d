/*
 * Checks what a captured failure turns into and when it is dropped: by the caps, by the session,
 * by its kind, or because another report is on its way. Caps, the busy counter and the steps are
 * module state, so each test imports the modules afresh and starts from zero. The support service
 * is mocked, and its calls are what the tests count.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type * as Reporter from './captureClientError.ts';

/**
 * The mock factory below uses this constant. That works because the reporter is first imported in
 * beforeEach, when the constant already exists.
 */
const reportClientError = vi.fn<(report: { error: string; url: string }) => Promise<unknown>>();
vi.mock('../services/support.ts', () => ({ reportClientError }));

/**
 * Just the types are imported at the top; the functions are assigned anew before each test.
 */
let capture: typeof Reporter.captureClientError;
let withoutReporting: typeof Reporter.withoutReporting;

beforeEach(async () => {
  vi.resetModules(); // the caps last as long as the page
  ({ captureClientError: capture, withoutReporting } = await import('./captureClientError.ts'));
  reportClientError.mockReset().mockResolvedValue({ success: true });
  localStorage.setItem('userData', '{"user_id":1,"access_token":"t"}');
});

test('a report names platform, source, context, stack and the last steps, and holds no secret', async () => {
  // Imported after the reset, so it is the same instance that the reporter reads. A static import
  // would fill another list of steps.
  const { addBreadcrumb } = await import('./breadcrumbs.ts');
  // One more than the ten steps that are kept, so the first must fall out.
  for (let step = 1; step <= 11; step++) addBreadcrumb('api', `GET tasks/${step}`);
  history.replaceState(null, '', '/reset-password/s3cret');
  const error = Object.assign(new Error('boom'), { stack: 'Error: boom\n    at /claim/s3cret' });
  await capture({ source: 'api', error, context: 'at a.js:1:2' });
  const report = reportClientError.mock.lastCall![0];
  expect(report.url).toMatch(/\/reset-password\/\[redacted]$/);
  const [platform, ...parts] = report.error.split('\n\n');
  expect(platform).toMatch(/^Platform: desktop/);
  expect(parts.slice(0, 3)).toEqual(['[api] boom', 'at a.js:1:2', 'Error: boom\n    at /claim/[redacted]']);
  const steps = parts[3]!.split('\n');
  // A heading and ten steps, which start with the second one.
  expect(steps).toHaveLength(11);
  expect(steps[1]).toMatch(/^ {2}[ \d]{6}ms before {2}api {2}GET tasks\/2$/);
  expect(steps[10]).toBe('       0ms before  api  GET tasks/11');
});

test('three reports of the same failure, thirty in a page', async () => {
  // The fourth call has the same source and message, so it meets the cap of three for one key.
  for (let n = 0; n < 4; n++) await capture({ source: 'api', message: 'same' });
  expect(reportClientError).toHaveBeenCalledTimes(3);
  // Three were sent above, so 27 of these 31 go out and the last four meet the cap of thirty for
  // the page.
  for (let n = 0; n < 31; n++) await capture({ source: 'api', message: `other ${n}` });
  expect(reportClientError).toHaveBeenCalledTimes(30);
});

test.each([
  ['nobody is signed in', () => localStorage.removeItem('userData'), { message: 'boom' }],
  ['there is no message', () => {}, { message: ' ' }],
  ['a part could not be loaded', () => {}, { error: Object.assign(new Error('gone'), { name: 'ChunkLoadError' }) }],
  ['a style could not be loaded', () => {}, { message: 'Loading CSS chunk 12 failed.' }],
])('nothing is reported when %s', async (_case, arrange, failure) => {
  arrange();
  await capture({ source: 'api', ...failure });
  expect(reportClientError).not.toHaveBeenCalled();
});

test('while a report is on its way nothing else is captured, and its failure ends that', async () => {
  // The inner capture runs while the outer report holds the busy counter at 1, so it returns at
  // once; waiting for it can't lock up.
  reportClientError.mockImplementationOnce(async () => {
    await capture({ source: 'api', message: 'API 500 POST tasks/support-error' });
    throw new Error('no connection');
  });
  await capture({ source: 'api', message: 'first' });
  expect(reportClientError).toHaveBeenCalledOnce();
  // Gets through only if the counter went back to 0 although the report before it was rejected.
  await capture({ source: 'api', message: 'second' });
  expect(reportClientError).toHaveBeenCalledTimes(2);
});

test('withoutReporting holds until what it runs has ended, however it ends', async () => {
  const attempt = () => capture({ source: 'api', message: 'unwanted' });
  expect(withoutReporting(() => 7)).toBe(7);
  expect(() =>
    withoutReporting(() => {
      void attempt();
      throw new Error('inner');
    }),
  ).toThrow('inner');
  // A promise keeps capturing off until it settles, so the attempt after the first await is still
  // ignored.
  const later = withoutReporting(async () => {
    await Promise.resolve();
    await attempt();
    throw new Error('late');
  });
  await expect(later).rejects.toThrow('late');
  expect(reportClientError).not.toHaveBeenCalled();
  // Shows that a plain return, a throw and a rejection each gave back what they had added to the
  // counter.
  await capture({ source: 'api', message: 'wanted' });
  expect(reportClientError).toHaveBeenCalledOnce();
});

test('an error that refuses to be read is no error of the reporter', async () => {
  // An object without a prototype has no toString, so String throws on it and a substitute text is
  // reported.
  await capture({ source: 'api', error: Object.create(null) });
  expect(reportClientError.mock.lastCall![0].error).toContain('[api] [object without a text]');
});
