/*
 * Lets operators work through the mails that found no task. Polling moves mails from the mailbox
 * into the inbox, where they wait until they are placed on a task as a chat message or dismissed.
 * Both ways out go through the same check, so a mail is settled once.
 */
import { escapeHtml } from '#core/lib/html.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import { isYes, line } from '../../sentFields.ts';
import { postMessage } from '../chat/postMessage.ts';

/** Mail that came in for tasks. What names none waits for an operator. The mailbox is played here. */
export const inboundMail: Routes = {
  'GET superadmin/inbound-mail': {
    for: 'operators',
    // The count covers all waiting mails, even where the list shows others too or is cut by the
    // limit. A limit that is absent, zero or no number means 100.
    answer({ records, sent }) {
      const waiting = records.inboundMails.filter(isWaiting);
      return {
        messages: (isYes(sent.all) ? records.inboundMails : waiting)
          .toSorted((a, b) => b.created_at.localeCompare(a.created_at))
          .slice(0, Number(sent.limit) || 100),
        waiting: waiting.length,
      };
    },
  },

  'POST superadmin/inbound-mail/<id>/place': {
    for: 'operators',
    needs: ['task_id'],
    // The message is posted before the mail is marked, because the mail keeps the message's id. An
    // unknown task throws earlier and leaves the mail waiting.
    answer(call) {
      const { records, sent } = call;
      const mail = waitingMail(call);
      const task = records.tasks.find(({ id, deleted_at }) => id === line(sent.task_id) && !deleted_at);
      if (!task) throw invalid({ task_id: ['There is no task with this id.'] });
      // A missing subject or body is dropped together with its blank line.
      const words = [mail.subject, mail.body].filter(Boolean).join('\n\n');
      // Escaping comes first; the other way round, the line breaks put in here would be escaped
      // too.
      const text = `<p>${escapeHtml(`From ${mail.from_address ?? 'unknown'}: ${words}`).replaceAll('\n', '<br>')}</p>`;
      const room = { chat_type: 'task', chat_id: task.id, room_type: task.owner_company_id } as const;
      const { id } = postMessage(room, text, {}, call);
      change(records.inboundMails, mail, { status: 'attached', task_message_id: id });
      return {};
    },
  },

  'POST superadmin/inbound-mail/<id>/dismiss': {
    for: 'operators',
    answer(call) {
      change(call.records.inboundMails, waitingMail(call), { dismissed_at: serverTime(call.clock.now()) });
      return {};
    },
  },

  // The mail that lies there since the demo began is read once.
  'POST superadmin/inbound-mail/poll': {
    for: 'operators',
    // The mailbox is emptied, so a second poll reads 0. Nothing is matched to tasks here, so all
    // that was read counts as unplaced.
    answer({ records }) {
      const mails = records.unreadMails;
      records.unreadMails = [];
      records.inboundMails.push(...mails);
      return { configured: true, tally: { read: mails.length, attached: 0, unplaced: mails.length } };
    },
  },
};

type InboundMail = Call['records']['inboundMails'][number];

/**
 * A rejected mail waits as well, until somebody dismisses it.
 */
const isWaiting = ({ status, dismissed_at }: InboundMail) => status !== 'attached' && !dismissed_at;

/** Two operators may look at the same mail. */
function waitingMail({ records, path }: Call): InboundMail {
  const mail = found(
    records.inboundMails.find(({ id }) => String(id) === path.id),
    'Mail',
  );
  if (!isWaiting(mail)) throw new Refusal(409, 'This mail was placed or dismissed already.');
  return mail;
}
