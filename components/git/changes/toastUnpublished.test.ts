/*
 * Reports failures several times in a row with the toast and the project's configuration stubbed,
 * since what is remembered between calls is the point: the order of the calls matters.
 */
import { expect, test, vi } from 'vitest';
import { toastError } from '#ui/toasts/toasts.ts';
import { toastUnpublished } from './toastUnpublished.ts';

vi.mock('#ui/toasts/toasts.ts', () => ({ toastError: vi.fn() }));

test('each repository is told of once, and once for each reason where it was tried, in one message with those that still stand there', async () => {
  const repos = [
    { name: 'site', path: '/code/site' },
    { name: 'api', path: '/code/api' },
    { name: 'website', path: '/code/site' },
  ];
  vi.stubGlobal('ipc', { gitGetProjectConfig: async () => ({ success: true, config: { repos } }) });
  const failed = (repo: string, reason?: string) => ({ repo, success: false, message: 'No gh', reason });
  const tell = (...results: ReturnType<typeof failed>[]) => toastUnpublished('No pull request for', 'p1', results);
  await tell({ ...failed('app'), success: true });
  await tell(failed('site'), failed('api'));
  // website shares the folder of site, and api was told of already, so both drop out; app is new,
  // because its earlier success noted nothing.
  await tell(failed('website'), failed('api', 'No remote'), failed('app', 'No remote'), failed('docs'));
  // An `error` adds the reason to the key, so api counts as new once, and the identical second
  // call shows nothing.
  const offline = { ...failed('api', 'Offline'), error: 'No answer' };
  await tell(offline);
  await tell(offline);
  expect(vi.mocked(toastError).mock.calls.map(([text]) => text)).toEqual([
    'No pull request for site and api. No gh',
    'No pull request for site and api. No gh\nNo pull request for app. No remote\nNo pull request for docs. No gh',
    expect.stringMatching(/No gh\nNo pull request for api\. Offline$/),
  ]);
});
