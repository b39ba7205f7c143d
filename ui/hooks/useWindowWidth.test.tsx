import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { useWindowWidth } from './useWindowWidth.ts';

test('is 0 at first, then measured at once and at every resize', () => {
  const widths: number[] = [];
  window.innerWidth = 1440;
  renderHook(() => widths.push(useWindowWidth()));
  window.innerWidth = 390;
  act(() => void window.dispatchEvent(new Event('resize')));
  expect(widths).toEqual([0, 1440, 390]);
});
