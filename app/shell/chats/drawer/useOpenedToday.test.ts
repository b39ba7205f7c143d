/*
 * Checks that `useOpenedToday` drops yesterday's openings, adds a chat when it is opened, and
 * keeps the first time of one already known.
 */
import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { useOpenedToday } from './useOpenedToday.ts';

test('chats count as opened until midnight, from their first opening on', () => {
  // Only `Date` is faked, so real timers go on. Months count from 0, so 4 is May.
  vi.useFakeTimers({ now: new Date(2026, 4, 5, 9), toFake: ['Date'] });
  const yesterday = new Date(2026, 4, 4, 23).valueOf();
  const early = new Date(2026, 4, 5, 1).valueOf();
  localStorage.setItem('chatDrawerOpenedToday', JSON.stringify({ 'task:a1': yesterday, 'task:a2': early }));
  const { result, store } = renderHookInApp(useOpenedToday, {
    state: { currentView: { type: 'task', id: 'a2', position: 'attached' } },
  });
  expect([...result.current]).toEqual(['task:a2']);
  act(() => store.setItem('selectedDirectChatId', 5));
  expect([...result.current]).toEqual(['task:a2', 'direct:5']);
  // The open task keeps 1 o'clock, although the hook ran at 9; the direct chat gets the faked
  // present.
  expect(JSON.parse(localStorage.getItem('chatDrawerOpenedToday')!)).toEqual({
    'task:a2': early,
    'direct:5': Date.parse('2026-05-05T09:00:00'),
  });
  vi.useRealTimers();
});
