/*
 * Checks that useLostFiles gets through damaged records and still returns the names that can be
 * read.
 */
import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { useLostFiles } from './lostFiles.ts';

test('names that a page has kept twice, or that nobody can read, break no chat', async () => {
  const place = 'chat task t1 101';
  const { result } = renderHookInApp(() => useLostFiles(place));
  await act(async () => {
    // Two lists, one on each line, which are joined in order.
    unsentTexts.keep(`files of page p1 for ${place}`, { text: '["a.csv"]\n["b.csv"]' });
    // Breaks off inside the list, so page p2 adds no names.
    unsentTexts.keep(`files of page p2 for ${place}`, { text: '["c.c' });
  });
  expect(result.current).toEqual(['a.csv', 'b.csv']);
});
