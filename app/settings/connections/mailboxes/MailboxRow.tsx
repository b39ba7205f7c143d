/*
 * Shows one mailbox as a row, with its state and the buttons to test, edit and disconnect it, and
 * to send from it if it has an outgoing server. The row doesn't touch the list itself: a tested
 * record goes up through `onTested`, a removal through `onRemoved`, and `reload` is called where
 * the list may no longer match the server. Each kind of request has its own busy flag, so a test
 * and a test of sending can run side by side, while a removal blocks both buttons.
 */
import { Mail, Pencil, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { explained } from '#core/api/explained.ts';
import { isStillThere } from '#core/api/isStillThere.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { repeatable } from '#core/api/repeatable.ts';
import { localMinute } from '#core/lib/localMinute.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { MailConnection } from '#core/records/settings.ts';
import { deleteMailConnection, sendMailConnectionTest, testMailConnection } from '#core/services/mailConnections.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { mailboxName } from './mailboxName.ts';

interface MailboxRowProps {
  /**
   * The record is the only source of the badge and the facts, so a test shows in the row only once
   * the owner passes the new record down.
   */
  readonly mailbox: MailConnection;
  /** Whether something was typed into its form, which goes with it. */
  readonly hasTypedText: () => boolean;
  /**
   * Called without waiting, when an answer was lost or says that the mailbox no longer exists.
   */
  readonly reload: () => Promise<void>;
  /** Gets the mailbox as it is after a test. */
  readonly onTested: (mailbox: MailConnection | undefined) => void;
  readonly onEdit: () => void;
  /**
   * Called once the server no longer has the mailbox, even if it was removed elsewhere.
   */
  readonly onRemoved: () => void;
}

/** A connected mailbox, and what can be done with it. */
export function MailboxRow({ mailbox, hasTypedText, reload, onTested, onEdit, onRemoved }: MailboxRowProps) {
  const { id, label, host, username, smtp_host, can_send, last_tested_at } = mailbox;
  const name = mailboxName(mailbox);
  const [isTesting, setIsTesting] = useState(false);
  const [isSending, setIsSending] = useState(false);
  const [isRemoving, setIsRemoving] = useState(false);
  const { look, text, tip } = badgeOf(mailbox);
  const testing = isTesting ? 'Testing…' : 'Test';
  // A running request comes first, then whether sending has been proven, so the label changes to
  // `Sending…` even where it read `Sending ok`.
  const sending = isSending ? 'Sending…' : can_send ? 'Sending ok' : 'Test sending';
  // The host is listed only beside a label. Without one, `label && host` is empty and is filtered
  // out when the facts are joined, so no stray dot is left between the others.
  const facts = [username, label && host, `Last tested ${localMinute(last_tested_at) ?? 'Never'}`];

  // Used by both tests. A failure that shows the mailbox to be gone also fetches the list, which
  // takes the row away.
  const tellFailure = (failure: ServiceFailure, otherwise: string) => {
    toastFailure(explained(failure), otherwise);
    if (!isStillThere(failure)) void reload(); // disconnected in another window
  };

  // Sends no settings along, so the stored ones are tested, unlike in the form, which tests what
  // is typed. The record is passed on after a failure as well, so that the badge can turn to
  // ERROR.
  const test = async () => {
    setIsTesting(true);
    const answer = await testMailConnection(id);
    setIsTesting(false);
    onTested(answer.connection);
    if (answer.success) toastSuccess(`${name} connected`);
    else tellFailure(answer, 'Connection failed');
  };

  // The returned record carries `can_send`, which gives the button its other label and takes the
  // warning colour from it.
  const testSending = async () => {
    setIsSending(true);
    const answer = await sendMailConnectionTest(id);
    setIsSending(false);
    onTested(answer.connection);
    if (answer.success) toastSuccess(answer.message || 'Sent. Check your inbox.');
    else tellFailure(answer, "Couldn't send from that mailbox");
  };

  // Asks about typed text at the click and not when the row is drawn, so the warning fits what is
  // in the form at that moment. The busy flag is set only after the person has agreed.
  const disconnect = async () => {
    const loss = hasTypedText() ? ' What you typed into its form and did not save is lost, too.' : '';
    const isSure = await confirmed({
      title: `Disconnect "${name}"?`,
      message: `Tallowmere will forget its stored credentials. You can reconnect any time.${loss}`,
      confirmLabel: 'Disconnect',
    });
    if (!isSure) return;
    setIsRemoving(true);
    const answer = await repeatable(() => deleteMailConnection(id));
    setIsRemoving(false);
    // What counts is whether the mailbox is still there, not whether the request succeeded: if it
    // had been removed already, that ends like a removal of one's own.
    if (isStillThere(answer)) {
      toastFailure(explained({ ...answer, message: answer.error || answer.message }), 'Failed to disconnect');
      // With a lost answer nobody knows whether it was removed; the fresh list tells.
      if (isUnanswered(answer)) void reload();
      return;
    }
    onRemoved();
    toastSuccess('Mailbox disconnected');
  };

  // The Disconnect button is only marked as disabled, so clicks still arrive while a removal runs;
  // `isRemoving ||` drops them and no second question opens.
  return (
    <li className="flex min-h-12 flex-wrap items-center gap-x-3 gap-y-1 border-t border-line py-2 first:-mt-2 first:border-t-0">
      <Mail className="tlm-i flex-none text-ink-3" />
      <div className="min-w-0 flex-1 basis-1/2 wrap-anywhere">
        <b className="mr-1.5 font-medium">{name}</b>
        <HoverTooltip text={tip} className={`tlm-badge ${look}`}>
          {text}
        </HoverTooltip>
        <p className="text-12 leading-[18px] text-ink-3">{facts.filter(Boolean).join(' · ')}</p>
      </div>
      <div className="flex gap-1 @max-lg:ml-4 @max-lg:w-full @lg:-mr-2">
        <HoverTooltip text="Test connection">
          <BusyButton
            label={rowLabel(testing, name)}
            className="btn-ghost"
            isBusy={isTesting}
            isDisabled={isRemoving}
            onClick={() => void test()}
          >
            {testing}
          </BusyButton>
        </HoverTooltip>
        {smtp_host && (
          <HoverTooltip
            text={
              can_send
                ? 'Sending works. Send another test to this mailbox.'
                : 'Not proven yet. Sends this mailbox a message from itself.'
            }
          >
            <BusyButton
              label={rowLabel(sending, name)}
              className={`btn-ghost ${can_send ? '' : 'text-warning-ink'}`}
              isBusy={isSending}
              isDisabled={isRemoving}
              onClick={() => void testSending()}
            >
              {sending}
            </BusyButton>
          </HoverTooltip>
        )}
        <IconButton Icon={Pencil} size="md" label="Edit" subject={name} onClick={onEdit} />
        <IconButton
          Icon={Trash2}
          size="md"
          label="Disconnect"
          subject={name}
          aria-disabled={isRemoving} // keeps the focus
          aria-busy={isRemoving}
          onClick={() => void (isRemoving || disconnect())}
        />
      </div>
    </li>
  );
}

/**
 * Any status but `connected` and `error` is shown as not tested. An error without a text of its
 * own, null or empty, gets a general one.
 */
function badgeOf({ status, last_error }: MailConnection) {
  if (status === 'connected') {
    return { look: 'badge-success', text: 'CONNECTED', tip: 'Last test logged in successfully' };
  }
  if (status === 'error') return { look: 'badge-danger', text: 'ERROR', tip: last_error || 'The last test failed' };
  return { look: 'badge-warning', text: 'NOT TESTED', tip: 'Saved but not yet verified — run Test connection' };
}
