import { useEffect, useState } from 'react';
import { errorMessage } from '#core/errors/errorText.ts';
import { onSavedElsewhere } from '#core/preferences/saveSetting.ts';
import type { CalendarConnection } from '#core/records/settings.ts';
import { connectCalendar } from '#core/services/calendar.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { pause } from '#ui/loading/pause.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { SIGN_IN } from './useSignInOutcome.ts';

const POLL_MS = 3000;
const POLLS = 40;

interface Waiting {
  /** What was connected before. */
  readonly known: readonly CalendarConnection['id'][];
  /** Of Google's page, once the server has told it. */
  readonly address?: string;
}

/**
 * The way through the page on which Google asks whether we may read a calendar. Unless it leads back to this browser,
 * nobody tells us how it ends: a new connection in the list does, which is asked for again and again for two minutes.
 */
export function useCalendarSignIn(connections: readonly CalendarConnection[], reload: () => Promise<void>) {
  const [waiting, setWaiting] = useState<Waiting>();
  const untilLeft = useSignalUntilLeft();
  if (waiting && connections.some(({ id }) => !waiting.known.includes(id))) setWaiting(undefined);

  const connect = async () => {
    const known = connections.map(({ id }) => id);
    const signal = untilLeft();
    setWaiting({ known });
    try {
      const { address } = await connectCalendar(signal);
      setWaiting({ known, address });
    } catch (error) {
      if (signal.aborted) return;
      setWaiting(undefined);
      toastError(errorMessage(error) || "Couldn't connect to Google Calendar.");
    }
  };

  const address = waiting?.address;
  useEffect(() => {
    if (!address) return;
    const over = new AbortController();
    const poll = async () => {
      for (let count = 0; count < POLLS; count++) {
        await pause(POLL_MS, over.signal);
        await reload();
      }
      if (!over.signal.aborted) setWaiting(undefined);
    };
    poll().catch(() => {}); // it is over
    const end = () => void reload().then(() => setWaiting(undefined)); // by a refusal as well
    const stop = onSavedElsewhere(SIGN_IN, end);
    return () => {
      over.abort();
      stop();
    };
  }, [address, reload]);

  return { isWaiting: waiting !== undefined, address, connect };
}
