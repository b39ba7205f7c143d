/*
 * Tests how the receipts of a chat are loaded, moved on by live events and by the person's own
 * reading, and how a row of readers is cut short. The service is mocked, so each test sets what
 * the server answers, while live receipts come in through the store item that the hook listens to.
 * `open` mounts the hook for task 4 and returns functions instead of values, because
 * `result.current` is replaced on every render.
 */
import { act, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { LiveReceipt } from '#core/realtime/events.ts';
import type { ReadReceipt } from '#core/records/chat.ts';
import { getReadReceipts, markMessageSeen } from '#core/services/readReceipts.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { ME } from '#testing/samples/person.ts';
import { SeenByAvatars } from './SeenByAvatars.tsx';
import { useReadReceipts } from './useReadReceipts.ts';

// Vitest lifts this call above the imports, so the hook gets the mocks as well.
vi.mock('#core/services/readReceipts.ts', () => ({ getReadReceipts: vi.fn(), markMessageSeen: vi.fn() }));

const receipt = (company_user_id: number, last_seen_message_id: string, name = `#${company_user_id}`): ReadReceipt => ({
  company_user_id,
  last_seen_message_id,
  last_seen_at: '2026-01-05 09:00:00',
  user: { name, color: null, image_url: null },
});

beforeEach(() => {
  // The person comes first and readers keep their places, so `seen()[0]` is the person's own
  // receipt.
  vi.mocked(getReadReceipts).mockResolvedValue({ success: true, receipts: [receipt(ME, 'm1'), receipt(7, 'm1')] });
  // The reset also drops recorded calls, or the count of five below would depend on other tests.
  vi.mocked(markMessageSeen).mockReset().mockResolvedValue({ success: true });
});

async function open() {
  const { result, store } = renderHookInApp(() => useReadReceipts('task', 4));
  // Lets the mocked answer arrive and be drawn first.
  await act(async () => undefined);
  return {
    now: () => result.current,
    seen: () => result.current.receipts?.map((each) => `${each.user.name} ${each.last_seen_message_id}`),
    arrive: (event: Partial<LiveReceipt>) =>
      act(async () =>
        store.setItem('newReadReceipt', { item_type: 'READ_RECEIPT', chat_type: 'task', receivedAt: 0, ...event }),
      ),
  };
}

test('receipts follow the readers of this chat alone', async () => {
  const { seen, arrive } = await open();
  // The id comes as text here and as a number below; both mean chat 4.
  await arrive({ chat_id: '4', company_user_id: 7, last_seen_message_id: 'm2' });
  await arrive({ chat_id: 4, company_user_id: 8, last_seen_message_id: 'm2', user: { name: 'Ines' } });
  await arrive({ chat_id: 5, company_user_id: 7, last_seen_message_id: 'm9' });
  expect(seen()?.slice(1)).toEqual(['#7 m2', 'Ines m2']);
});

test('a message is marked once, and where the person had been at the opening stays known', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { now, seen } = await open();
  // Only the latest mark is remembered: the second m2 is skipped, but the one after m3 is sent
  // again.
  for (const id of ['m2', 'm2', 'm3', 'm2']) await act(async () => now().markAsSeen(id));
  expect(vi.mocked(markMessageSeen).mock.calls.map(([, , id]) => id)).toEqual(['m2', 'm3', 'm2']);

  vi.mocked(markMessageSeen).mockResolvedValue({ success: false });
  await act(async () => now().markAsSeen('m4'));
  expect(seen()?.[0]).toMatch(/ m2$/);
  expect(now().lastSeenId).toBe('m1');
  // A failed mark is forgotten, so m4 goes out again: three calls before, two for m4.
  await act(async () => now().markAsSeen('m4'));
  expect(markMessageSeen).toHaveBeenCalledTimes(5);
});

test('more than three readers of a message are counted', () => {
  render(<SeenByAvatars seenBy={[1, 2, 3, 4, 5].map((id) => receipt(id, 'm1'))} />);
  expect(screen.getAllByRole('img').map((avatar) => avatar.getAttribute('aria-label'))).toEqual([
    'Seen by #1',
    'Seen by #2',
    'Seen by #3',
    '+2 more',
  ]);
});
