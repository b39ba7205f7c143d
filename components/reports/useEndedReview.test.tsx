/*
 * Runs the hook against a real store to check both when it calls back and how often it makes the
 * page draw.
 */
import { act, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleTimer } from '#testing/samples/timer.ts';
import { useEndedReview } from './useEndedReview.ts';

test('a page hears once of time whose review has ended, and is not drawn again for other time', async () => {
  const reviewed = sampleTimer({ id: 1, reviewed_by_company_user_id: 7 });
  const ended = { ...reviewed, reviewed_by_company_user_id: null };
  const callback = vi.fn();
  const draw = vi.fn(() => useEndedReview([reviewed], callback));
  const { store } = renderHookInApp(draw, { state: { timers: [reviewed] } });
  // The list still has timer 1 as reviewed while the store no longer does, which is what counts as
  // ended.
  act(() => store.setItem('timers', [ended]));
  await waitFor(() => expect(callback).toHaveBeenCalledOnce());
  const drawn = draw.mock.calls.length;
  // Timer 2 isn't in the list, so the ended ids are still just 1: an equal result must not cause
  // another drawing.
  act(() => store.setItem('timers', [ended, sampleTimer({ id: 2 })]));
  expect(draw).toHaveBeenCalledTimes(drawn);
});
