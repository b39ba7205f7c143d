/*
 * Holds the state of the inbound mail page and carries out what an operator does. place and
 * dismiss check or confirm first, then both go through settle, which marks the mail busy, has
 * settleMail send the request unless the mail is already dealt with, tells the outcome and reloads
 * the list. Busy marks and typed ids are kept by mail id, so several mails can be in work at once.
 */
import { useState } from 'react';
import { useOperatorRequest } from '#components/operator/useOperatorRequest.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import type { InboundMailMessage } from '#core/records/operator.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { dismissInboundMail, getInboundMail, placeInboundMail, pollInboundMail } from '#core/services/operator.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess, toastWarning } from '#ui/toasts/toasts.ts';
import { isOpen, settleMail } from './settleMail.ts';

type MailId = InboundMailMessage['id'];

/** The mails that the server could not place, and what an operator does with them. */
export function useInboundMail() {
  const [isAll, setIsAll] = useState(false);
  const request = useOperatorRequest(
    isAll ? 'all' : 'waiting',
    (signal) => getInboundMail(isAll, signal),
    "Couldn't load the inbound mail.",
    'denied',
  );
  const { data, reload } = request;
  const [busy, setBusy] = useState<ReadonlySet<MailId>>(new Set());
  const [isReading, setIsReading] = useState(false);
  /** The task ids, by mail. */
  const [typed, setTyped] = useState<ReadonlyMap<MailId, string>>(new Map());
  // Blank text doesn't count, nor does text for a mail that is placed or dismissed by now;
  // otherwise the guard would hold people back for nothing.
  const isTyped = (mail: InboundMailMessage) => isOpen(mail) && Boolean(typed.get(mail.id)?.trim());
  useUnsavedChangesGuard(!request.isRefused && (data?.messages.some(isTyped) ?? false), {
    message: 'A mail is not placed yet on the task that you typed for it.',
    confirmLabel: 'Leave',
    cancelLabel: 'Stay',
  });

  // Copies the map, since React skips the render when it gets the same object back.
  const type = (id: MailId, taskId: string) => setTyped((now) => new Map(now).set(id, taskId));

  // Needs a loaded list, hence data!: the buttons that lead here stand on its cards. The messages
  // and isAll are those of the render in which the button was pressed, so settleMail compares with
  // what the operator saw.
  async function settle(id: MailId, send: () => Promise<ServiceResult>, failureText: string, done?: string) {
    setBusy((now) => new Set([...now, id]));
    const answer = await settleMail(id, { mails: data!.messages, isAll }, send);
    if (!answer.success) {
      toastFailure(answer, failureText);
      if (Number(answer.status) === 403) await reload(); // the page may not be for them any more
    } else {
      if (answer.wasDone) toastWarning('This mail has been placed or dismissed already.');
      else if (done) toastSuccess(done);
      // The mail stays busy until the reload is over, so the outdated card can't send it again.
      await reload();
      type(id, ''); // it may still be listed as open, if that has failed
    }
    setBusy((now) => new Set([...now].filter((other) => other !== id)));
  }

  async function place({ id }: InboundMailMessage) {
    const taskId = typed.get(id)?.trim();
    if (!taskId) return toastError('Paste the task id this belongs to first.');
    await settle(id, () => placeInboundMail(id, taskId), "Couldn't place it.", 'Placed on the task.');
  }

  // Passes no done text to settle, so a dismissal that worked shows no toast.
  async function dismiss({ id, subject, from_address }: InboundMailMessage) {
    const [about, sender] = [subject || '(no subject)', from_address || 'unknown'].map(withoutDirectionMarks);
    const isMeant = await confirmed({
      title: 'Dismiss this mail?',
      message: `“${about}” from ${sender} can't be placed on a task afterwards.`,
      confirmLabel: 'Dismiss',
    });
    if (isMeant) await settle(id, () => dismissInboundMail(id), "Couldn't dismiss it.");
  }

  async function readMailbox() {
    setIsReading(true);
    const answer = await pollInboundMail();
    // Comes before the success check, so a mailbox that isn't set up gets its own words whatever
    // success says.
    if ('configured' in answer && answer.configured === false) {
      toastError("Inbound mail isn't configured on this deployment.");
    } else if (answer.success) {
      // Missing counts read as 0: a tally with just read 5 and attached 3 gives “Read 5 — 3
      // placed, 0 waiting.”
      const { read = 0, attached = 0, unplaced = 0 } = answer.tally ?? {};
      toastSuccess(`Read ${read} — ${attached} placed, ${unplaced} waiting.`);
    } else toastFailure(answer, "Couldn't read the mailbox.");
    await reload();
    setIsReading(false);
  }

  return {
    request,
    isAll,
    setIsAll,
    isReading,
    readMailbox,
    busy,
    typed,
    type,
    place,
    dismiss,
  };
}
