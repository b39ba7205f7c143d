/*
 * Checks when the function from `useReloadIfStale` makes the expense lists load again. While the
 * hook is mounted nothing reloads; on unmount the last answer decides, and one that arrives later
 * counts at once.
 */
import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { followExpenses } from '#core/expenses/expenseLists.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { useReloadIfStale } from './useReloadIfStale.ts';

type Answers = readonly ServiceResult<object>[];
/**
 * Without a status it stands for a lost answer, whereas 422 is a refusal that leaves no doubt.
 */
const LOST = { success: false } as const;
const REFUSED = { success: false, status: 422 } as const;

test.each<[what: string, whileOpen: Answers, afterwards: Answers, reloads: number]>([
  ['the last try had no answer', [LOST], [], 1],
  ['the last try was refused', [LOST, REFUSED], [], 0],
  ['the answer is lost only then', [], [LOST], 1],
])('once a dialog is closed, the list loads again only as needed: %s', (_, whileOpen, afterwards, reloads) => {
  const reload = vi.fn<() => void>();
  const stop = followExpenses({ take: () => {}, reload });
  const { result, unmount } = renderHook(() => useReloadIfStale());
  whileOpen.forEach(result.current);
  expect(reload).not.toHaveBeenCalled();
  unmount();
  // `result.current` still holds the function after unmounting, like a request that outlives its
  // dialog.
  afterwards.forEach(result.current);
  expect(reload).toHaveBeenCalledTimes(reloads);
  stop();
});
