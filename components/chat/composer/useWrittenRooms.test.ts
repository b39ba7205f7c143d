/*
 * Checks that a draft whose place names no room is reported under the viewer's company id, here
 * 101. The act call lets the hook render again before its result is read.
 */
import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { useWrittenRooms } from './useWrittenRooms.ts';

test('what an earlier version has kept for a whole chat counts for the own company, which may have lost its room', () => {
  const { result } = renderHookInApp(() => useWrittenRooms('task', 't1'));
  act(() => unsentTexts.keep('chat task t1', { text: 'From an earlier version' }));
  expect(result.current).toEqual(['101']);
});
