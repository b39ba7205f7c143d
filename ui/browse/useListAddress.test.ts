import { expect, test } from 'vitest';
import { address, renderHookInApp } from '#testing/renderInApp.tsx';
import { textKey } from './addressKeys.ts';
import { useListAddress } from './useListAddress.ts';

const KEYS = { sort: textKey('newest'), search: textKey() };

test('what is chosen while the page still draws the former address stays', () => {
  renderHookInApp(
    () => {
      const { address: shown } = useListAddress(KEYS);
      if (!shown.search) history.replaceState(null, '', '/tasks?search=map');
    },
    { path: '/tasks' },
  );
  expect(address()).toBe('/tasks?search=map&sort=newest');
});
