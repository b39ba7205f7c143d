import { useEffect, useEffectEvent } from 'react';
import { useSearchParams } from 'react-router';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import { tellOtherWindows } from '#core/preferences/saveSetting.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { signInError } from './signInError.ts';

/** Notifies the window that waits for Google, when another one is led back from there. */
export const SIGN_IN = { kind: 'calendar sign-in' };

/** Tells how the sign-in at Google has ended that led back here. The address says so, and forgets it once it was told. */
export function useSignInOutcome(onConnected: () => void): void {
  const [query] = useSearchParams();
  const tell = useEffectEvent(() => {
    const now = new URLSearchParams(location.search); // React may run the effect twice
    const isConnected = Boolean(now.get('calendar_connected'));
    const reason = now.get('calendar_error');
    if (!isConnected && !reason) return;
    replaceQuery((next) => {
      next.delete('calendar_connected');
      next.delete('calendar_error');
    });
    tellOtherWindows(SIGN_IN);
    if (isConnected) {
      toastSuccess('Google Calendar connected');
      onConnected();
    } else toastError(`Couldn't connect Google Calendar: ${signInError(reason!)}`);
  });
  useEffect(() => tell(), [query]);
}
