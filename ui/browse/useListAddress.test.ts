import { act } from '@testing-library/react';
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

test('quick changes build on each other before the page has drawn the first', () => {
  const { result } = renderHookInApp(() => useListAddress(KEYS), { path: '/tasks' });
  const add = (letter: string) => result.current.change(({ sort }) => ({ sort: sort + letter }));
  act(() => ['1', '2'].forEach(add));
  expect(address()).toBe('/tasks?sort=newest12');
});
