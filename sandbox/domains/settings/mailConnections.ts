import { needsPasswordAgain } from '#core/lib/needsPasswordAgain.ts';
import type { MailConnection } from '#core/records/settings.ts';
import { type Call, found, invalid, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { readRequest } from '../../readRequest.ts';
import { change, nextId } from '../../rows.ts';
import {
  amount,
  isEmpty,
  isYes,
  line,
  oneOf,
  orNone,
  readFields,
  required,
  text,
  Unreadable,
} from '../../sentFields.ts';
import { BLANK_MAILBOX } from './blankMailbox.ts';
import type { MailboxRow } from './settingsRecords.ts';

/** With this password the played mail servers let nobody in. */
const WRONG_PASSWORD = 'wrong';
const NO_PASSWORD = { password: ['Enter your mailbox app-password'] };
const REFUSED = 'The server refused the user name or the app-password.';

/**
 * The mailboxes that people connect. Their servers are played here: they take every password but "wrong", and those at an
 * address that ends in ".invalid" can't be reached.
 */
export const mailConnections: Routes = {
  'GET mail-connections': {
    for: 'signed-in',
    answer: ({ records, me }) => ({
      connections: records.mailConnections.filter(({ user_id }) => user_id === me.user_id).map(mailboxRecord),
    }),
  },

  'POST mail-connections': {
    for: 'signed-in',
    readsBody: true, // the log of requests must not hold a password
    async answer(call) {
      const { records, me } = call;
      const mailbox: MailboxRow = {
        ...BLANK_MAILBOX,
        ...(await sentMailbox(call)),
        id: nextId(records.mailConnections),
        user_id: me.user_id,
      };
      if (!mailbox.host || !mailbox.username) throw invalid({ host: ['Host, port and username are required'] });
      if (!mailbox.has_password) throw invalid(NO_PASSWORD);
      records.mailConnections.push(mailbox);
      return { connection: mailboxRecord(mailbox) };
    },
  },

  // What was proven of the former settings says nothing of new ones.
  'PUT mail-connections/<id>': {
    for: 'signed-in',
    readsBody: true,
    async answer(call) {
      const { mailbox, fields } = await changedMailbox(call);
      const differs = (names: readonly (keyof MailConnection)[]) =>
        names.some((name) => fields[name] !== undefined && fields[name] !== mailbox[name]);
      const isAnother = fields.has_password || differs(['host', 'port', 'username', 'use_ssl']);
      const sendsOtherwise = isAnother || differs(['smtp_host', 'smtp_port', 'smtp_encryption']);
      const saved = change(call.records.mailConnections, mailbox, {
        ...fields,
        ...(isAnother && { status: 'unverified', last_error: null }),
        ...(sendsOtherwise && { can_send: false }),
      });
      return { connection: mailboxRecord(saved) };
    },
  },

  // Settings that are not saved yet.
  'POST mail-connections/test': {
    for: 'signed-in',
    readsBody: true,
    answer: async (call) => outcomeOf({ ...BLANK_MAILBOX, ...(await sentMailbox(call)) }),
  },

  // With nothing sent it tries what is saved, and keeps what came of it.
  'POST mail-connections/<id>/test': {
    for: 'signed-in',
    readsBody: true,
    async answer(call) {
      const { mailbox, fields } = await changedMailbox(call);
      const outcome = outcomeOf({ ...mailbox, ...fields });
      if (Object.keys(fields).length > 0) return outcome;
      const tested = change(call.records.mailConnections, mailbox, {
        status: outcome.success ? 'connected' : 'error',
        last_error: outcome.success ? null : outcome.message,
        last_tested_at: serverTime(call.clock.now()),
      });
      return { ...outcome, connection: mailboxRecord(tested) };
    },
  },

  'POST mail-connections/<id>/test-send': {
    for: 'signed-in',
    answer(call) {
      const mailbox = ownMailbox(call);
      const { success, message } = outcomeOf({ ...mailbox, host: mailbox.smtp_host ?? '' });
      if (success) {
        const { from_name, username, signature } = mailbox;
        const words = `This mailbox can send.${signature ? `\n\n${signature}` : ''}`;
        call.mail({
          ...(from_name && { from: from_name }),
          to: username,
          subject: 'A test of your mailbox',
          text: words,
        });
      }
      const tried = change(call.records.mailConnections, mailbox, { can_send: success });
      return {
        success,
        message: success ? `Sent to ${mailbox.username}. Check your inbox.` : message,
        connection: mailboxRecord(tried),
      };
    },
  },

  'DELETE mail-connections/<id>': {
    for: 'signed-in',
    answer(call) {
      const mailbox = ownMailbox(call);
      call.records.mailConnections = call.records.mailConnections.filter((row) => row !== mailbox);
      return {};
    },
  },
};

function port(value: unknown): number {
  const number = amount(value);
  if (!Number.isInteger(number) || number! < 1 || number! > 65_535)
    throw new Unreadable('A port is a number up to 65535.');
  return number!;
}

const FIELDS = {
  host: (value: unknown) => required(line(value)),
  port,
  username: (value: unknown) => required(line(value)),
  label: line,
  use_ssl: isYes,
  smtp_host: line,
  smtp_port: orNone(port),
  smtp_encryption: orNone(oneOf('tls', 'ssl')),
  from_name: line,
  signature: text,
};

/** What was sent of a mailbox. Of a password only what its server makes of it is kept. */
async function sentMailbox({ request }: Call): Promise<Partial<MailboxRow>> {
  const { sent } = await readRequest(request);
  const { password } = sent;
  return {
    ...readFields(FIELDS, sent),
    ...(!isEmpty(password) && { has_password: true, is_refused: password === WRONG_PASSWORD }),
  };
}

/** The mailbox that the path names, and what was sent of it. Without a password the stored one holds, where it may. */
async function changedMailbox(call: Call) {
  const fields = await sentMailbox(call);
  const mailbox = ownMailbox(call);
  if (!fields.has_password && needsPasswordAgain(mailbox, { ...mailbox, ...fields })) throw invalid(NO_PASSWORD);
  return { mailbox, fields };
}

const ownMailbox = ({ records, me, path }: Call) =>
  found(
    records.mailConnections.find((row) => String(row.id) === path.id && row.user_id === me.user_id),
    'Mailbox',
  );

/** What comes of signing in with these settings. A refusal is what was asked for, so it is no error of the request. */
function outcomeOf({ host, username, is_refused }: Pick<MailboxRow, 'host' | 'username' | 'is_refused'>) {
  if (host.endsWith('.invalid')) return { success: false, message: `${host} could not be reached.` };
  if (is_refused) return { success: false, message: REFUSED };
  return { success: true, message: `Signed in as ${username}.`, mailbox_count: 128 };
}

const mailboxRecord = ({ user_id: _user, is_refused: _refused, ...mailbox }: MailboxRow): MailConnection => mailbox;
