/*
 * Takes one user through the sign-in: ask the server for a session, explain a refusal in a dialog,
 * then settle unsent texts and leave the page for the new session. `busyEmail` is set only while
 * the server is being asked, and serves both as a lock and as the mark of the busy row.
 */
import { useState } from 'react';
import { askAboutUnsent } from '#components/entry/askAboutUnsent.ts';
import { mayLoseRest } from '#components/entry/mayLoseRest.ts';
import { useEnter } from '#components/entry/useEnter.ts';
import { leavePage } from '#core/navigation/leavePage.ts';
import type { FoundUser } from '#core/records/operator.ts';
import { impersonateByEmail } from '#core/services/signIn.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { ConfirmDialog } from '#ui/dialogs/ConfirmDialog.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';

/**
 * Signs an operator in as somebody else. Their own session ends, and what they typed goes with it unless they keep it; the
 * way back is to sign out and in again.
 */
export function useImpersonation() {
  const enter = useEnter();
  const signalUntilLeft = useSignalUntilLeft();
  const [busyEmail, setBusyEmail] = useState<string>();

  async function impersonate({ email, name }: FoundUser): Promise<void> {
    // One sign-in at a time: a press on another row is dropped, not queued.
    if (busyEmail !== undefined) return;
    const signal = signalUntilLeft();
    setBusyEmail(email);
    const answer = await impersonateByEmail(email);
    // The operator has left meanwhile, so the answer is dropped: no dialog opens and no session is
    // entered.
    if (signal.aborted) return;
    setBusyEmail(undefined);
    if (!answer.success) {
      // A refusal that comes with `signedOut` opens no dialog here.
      if (!answer.signedOut) tellRefusal(name, answer.message || answer.error);
    } else if (!(answer.access_token || answer.auth_token)) {
      tellRefusal(name);
    } else if (await askAboutUnsent()) {
      leavePage(async () => {
        // The order matters: texts are forgotten only after consent, and before the new session is
        // entered. A no returns early and leaves them as they were.
        if (!(await mayLoseRest('Sign out'))) return false;
        await unsentTexts.forgetAll();
        return enter(answer);
      }, true);
    }
  }
  return { busyEmail, impersonate };
}

function tellRefusal(name: string, reason = 'The server gave no reason.'): void {
  void openDialog((close) => (
    <ConfirmDialog title={`You aren't signed in as ${name}`} cancelLabel="OK" close={close}>
      <p>{reason}</p>
    </ConfirmDialog>
  ));
}
