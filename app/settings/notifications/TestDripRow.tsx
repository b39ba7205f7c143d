/*
 * Draws a row whose button requests the test emails and tells the result in a toast. A failed
 * request goes to toastFailure; an answer that came through goes to dripOutcome, which may still
 * call it a failure, for example when emails were only logged.
 */
import { useState } from 'react';
import { sendTestDrip } from '#core/services/onboarding.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { ToolRow } from '../ToolRow.tsx';
import { dripOutcome } from './dripOutcome.ts';

/** Has an operator read the tips that newcomers get. */
export function TestDripRow() {
  const [isSending, setIsSending] = useState(false);

  async function send() {
    setIsSending(true);
    const answer = await sendTestDrip();
    // Comes before the answer is looked at, so the button is free again after a failed answer as
    // well.
    setIsSending(false);
    if (!answer.success) return toastFailure(answer, "Couldn't send. Check the server logs.");
    const { isFailure, text } = dripOutcome(answer);
    if (isFailure) toastError(text);
    else toastSuccess(text);
  }

  return (
    <ToolRow
      title="Send onboarding test emails (superadmin)"
      text="Queues all five drip emails to your address so you can preview the full sequence. Bypasses activation and timing guards. Doesn’t affect the real-user dispatcher."
    >
      <BusyButton className="btn-secondary flex-none" isBusy={isSending} onClick={() => void send()}>
        {isSending ? 'Sending…' : 'Send to me'}
      </BusyButton>
    </ToolRow>
  );
}
