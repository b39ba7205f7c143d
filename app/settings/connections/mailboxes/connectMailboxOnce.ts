import { createOnce, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import type { MailConnection } from '#core/records/settings.ts';
import {
  createMailConnection,
  getMailConnections,
  type MailConnectionForm,
  updateMailConnection,
} from '#core/services/mailConnections.ts';

interface Try {
  readonly mailbox: MailConnectionForm;
  /** What there was before. */
  readonly known: readonly MailConnection['id'][];
}

/** Keeps all of a try but the password. */
function withoutPassword(kept: Unanswered<Try>): Unanswered<Try> {
  const strip = ({ mailbox: { password: _secret, ...mailbox }, known }: Try): Try => ({ mailbox, known });
  return { now: kept.now, set: (sent) => kept.set(sent && strip(sent)) };
}

/**
 * Gives a function that connects one mailbox, however often somebody has to try: after a lost answer it first looks whether
 * the mailbox is there, and then saves in it what was corrected since. `unanswered` outlives the page, with what was typed.
 */
export const connectMailboxOnce = (unanswered: Unanswered<string>) =>
  createOnce<Try, object>(
    ({ mailbox }) => createMailConnection(mailbox),
    async ({ mailbox: { host, username }, known }, { mailbox }) => {
      const now = await getMailConnections(new AbortController().signal); // with one it shares no older answer
      if (!now.success) return now;
      const made = now.connections.find(
        (one) => one.host === host && one.username === username && !known.includes(one.id),
      );
      return made && updateMailConnection(made.id, mailbox);
    },
    withoutPassword(keptAsText(unanswered)),
  );
