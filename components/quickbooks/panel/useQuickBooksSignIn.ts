import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { secureLink } from '#core/lib/links.ts';
import type { QuickBooksStatus } from '#core/records/accounting.ts';
import { connectQuickBooks, getQuickBooksStatus } from '#core/services/quickBooks.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { pause } from '#ui/loading/pause.ts';
import type { RequestState } from '#ui/loading/useRequest.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { apiOrigin } from './apiOrigin.ts';

const WINDOW = 'width=600,height=700,left=200,top=100';
const WATCH_MS = 1000;
const ASK_MS = 3000;

type Step =
  | { readonly at: 'server' }
  | { readonly at: 'window'; readonly address: string }
  /** In a browser of which we see nothing, or nowhere: its window was blocked. */
  | { readonly at: 'elsewhere'; readonly address: string };

/** The way through the page on which somebody lets us into their QuickBooks. `status` is asked for when it ends. */
export function useQuickBooksSignIn(status: RequestState<QuickBooksStatus>) {
  const [step, setStep] = useState<Step>();
  const [popup, setPopup] = useState<{ readonly window: Window }>();
  const connectedBefore = useRef<string | null>(undefined);
  const untilLeft = useSignalUntilLeft();

  const connect = async () => {
    if (step) return;
    connectedBefore.current = status.data?.connected_at;
    setStep({ at: 'server' });
    const answer = await connectQuickBooks();
    if (untilLeft().aborted) return;
    const address = answer.success ? secureLink(answer.auth_url) : undefined;
    if (address) return open(address);
    setStep(undefined);
    const reason = answer.error || answer.message;
    toastFailure({ ...answer, message: reason }, 'Failed to get QuickBooks authorization URL');
  };

  /** The page needs its opener, to say that it is done. */
  const open = (address: string) => {
    const opened = window.open(address, 'quickbooks-oauth', WINDOW);
    setPopup(opened ? { window: opened } : undefined);
    setStep({ at: opened ? 'window' : 'elsewhere', address });
  };

  const onConnected = useEffectEvent(() => {
    setStep(undefined);
    void status.reload();
    toastSuccess('Connected to QuickBooks!');
  });

  useEffect(() => {
    const origin = apiOrigin();
    const onMessage = (message: MessageEvent<unknown>) => {
      if (message.data === 'quickbooks-connected' && message.origin === origin) onConnected();
    };
    window.addEventListener('message', onMessage);
    return () => window.removeEventListener('message', onMessage);
  }, []);

  const onClosed = useEffectEvent((isAtOnce: boolean) => {
    setPopup(undefined);
    if (step?.at === 'window') setStep(isAtOnce ? { ...step, at: 'elsewhere' } : undefined);
    if (!isAtOnce) void status.reload();
  });
  useEffect(() => {
    if (!popup) return;
    let isFirst = true; // nobody signs in so fast: the window was taken away, and the page may be open elsewhere
    const timer = setInterval(() => {
      if (popup.window.closed) onClosed(isFirst);
      isFirst = false;
    }, WATCH_MS);
    return () => clearInterval(timer);
  }, [popup]);

  const isElsewhere = step?.at === 'elsewhere';
  useEffect(() => {
    if (!isElsewhere) return;
    const waiting = new AbortController();
    const { signal } = waiting;
    const waitUntilConnected = async () => {
      for (;;) {
        await pause(ASK_MS, signal);
        const answer = await getQuickBooksStatus(signal);
        signal.throwIfAborted();
        // Who reconnects was connected all the time.
        if (answer.success && answer.connected && answer.connected_at !== connectedBefore.current) return onConnected();
      }
    };
    waitUntilConnected().catch(() => {}); // cancelled
    return () => waiting.abort();
  }, [isElsewhere]);

  return {
    isConnecting: step !== undefined,
    connect,
    /** Opens the page once more, while no window of ours shows it. */
    openAgain: step?.at === 'elsewhere' ? () => open(step.address) : undefined,
    cancel: () => setStep(undefined),
  };
}
