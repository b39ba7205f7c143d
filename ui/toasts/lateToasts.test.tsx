/*
 * Queues messages while the code that draws them fails to load, then lets it load and checks which
 * are shown. Each call notes the clearings so far and the current sender. These are compared when
 * the code arrives, so the order of the calls decides the outcome.
 */
import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ChunkLoadError, loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { startSession } from '#core/session/session.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { ToastArea } from './ToastArea.tsx';
import { clearToasts, toastError, toastSuccess, toastUndoable } from './toasts.ts';

vi.mock(import('#core/lib/loadOnDemand.ts'), async (original) => ({ ...(await original()), loadOnDemand: vi.fn() }));

test('messages wait for the code that draws them, unless they are over or their reader has gone', async () => {
  vi.mocked(loadOnDemand).mockRejectedValue(new ChunkLoadError('offline'));
  render(<ToastArea />);
  const onClose = vi.fn();
  toastSuccess('Copied');
  clearToasts();
  startSession(sampleUserData({ user_id: 1 }));
  toastUndoable('Theo removed', () => {}, { onClose });
  // The sender noted for the undo offer has gone, so draw drops it and calls onClose itself.
  startSession(sampleUserData({ user_id: 2 }));
  const over = new AbortController();
  toastError("Couldn't load the note.", { signal: over.signal });
  toastError("Couldn't save the note.");
  over.abort();
  await vi.waitFor(() => expect(loadOnDemand).toHaveBeenCalled());

  vi.mocked(loadOnDemand).mockImplementation((load) => load());
  window.dispatchEvent(new Event('online'));
  toastError("Couldn't start the timer.");
  // Queued last on the same promise, so once it shows, the others are drawn or dropped.
  await screen.findByText("Couldn't start the timer.");
  const shown = screen.getAllByRole('status').map(({ textContent }) => textContent);
  expect(shown).toEqual(["Couldn't save the note.", "Couldn't start the timer."]);
  expect(onClose).toHaveBeenCalledOnce();
});
