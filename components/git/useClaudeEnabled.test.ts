/*
 * Checks the hook against a stubbed `ipc` global: counting the calls of claudeGetEnabled shows
 * when the shared answer is reused and when it is asked for anew. The module keeps that answer
 * between renders, so it is reset before each test.
 */
import { act, renderHook, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { resetClaudeEnabledCache, useClaudeEnabled } from './useClaudeEnabled.ts';

const claudeGetEnabled = vi.fn<() => Promise<{ success: true; enabled: boolean }>>();
beforeEach(() => {
  resetClaudeEnabledCache();
  claudeGetEnabled.mockReset().mockResolvedValue({ success: true, enabled: true });
  vi.stubGlobal('ipc', { claudeGetEnabled });
});
const open = () => renderHook(useClaudeEnabled).result;

test('the desktop program is asked once, until the setting has changed', async () => {
  const shown = [open(), open()];
  await waitFor(() => expect(shown.map(({ current }) => current)).toEqual([true, true]));
  expect(open().current).toBe(true); // at once
  expect(claudeGetEnabled).toHaveBeenCalledOnce();

  claudeGetEnabled.mockResolvedValue({ success: true, enabled: false });
  resetClaudeEnabledCache();
  const later = open();
  await waitFor(() => expect(claudeGetEnabled).toHaveBeenCalledTimes(2));
  expect(later.current).toBe(false);
});

test('after a failure the next one asks again', async () => {
  claudeGetEnabled.mockRejectedValueOnce(new Error('gone'));
  expect(open().current).toBe(false);
  // Lets the rejected question settle first: only then has the module dropped it, and a hook that
  // opened earlier would join the failed one.
  await act(async () => {});
  const next = open();
  await waitFor(() => expect(next.current).toBe(true));
});
