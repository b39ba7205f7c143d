/*
 * Pins down how the mailbox form is checked and how it is turned into what the server gets, and
 * back from a stored record. The cases start from one valid form and change a few fields, so each
 * shows what a single difference does. No request is made.
 */
import { expect, test } from 'vitest';
import { type MailConnection, mailConnection } from '#core/records/settings.ts';
import {
  faultIn,
  type MailboxForm,
  NEW_MAILBOX,
  toCorrection,
  toMailboxForm,
  toMailConnection,
} from './mailboxForm.ts';

/**
 * The spaces are there on purpose: they show that the host is trimmed while the password is not.
 */
const filled: MailboxForm = { ...NEW_MAILBOX, host: ' imap.test ', username: 'ann@imap.test', password: ' Pass 1 ' };

// A port of 0 counts as missing, but 65536 as out of range, hence the two messages. The outgoing
// port is looked at only with an outgoing host: `x` passes alone and is refused beside
// `smtp.test`.
test.each<[changes: Partial<MailboxForm>, hasSavedPassword: boolean, fault: string | undefined]>([
  [{}, false, undefined],
  [{ host: ' ' }, false, 'Host, port and username are required'],
  [{ port: '' }, false, 'Host, port and username are required'],
  [{ port: '0' }, false, 'Host, port and username are required'],
  [{ port: '99.5' }, false, 'A port is a whole number from 1 to 65535'],
  [{ port: '65536' }, false, 'A port is a whole number from 1 to 65535'],
  [{ password: '' }, false, 'Enter your mailbox app-password'],
  [{ password: '' }, true, undefined],
  [{ smtp_port: 'x' }, false, undefined],
  [{ smtp_port: '', smtp_host: 'smtp.test' }, false, undefined],
  [{ smtp_port: 'x', smtp_host: 'smtp.test' }, false, 'A port is a whole number from 1 to 65535'],
])('a form with %j, with a saved password: %s, is refused with %s', (changes, hasSavedPassword, fault) => {
  expect(faultIn({ ...filled, ...changes }, hasSavedPassword)?.message).toBe(fault);
});

// A blank password must be absent, not sent as an empty text. A blank outgoing port becomes 587
// once there is a host, and null stands for both sending settings without one.
test('sends a new password as it was typed, and settings for sending only with an outgoing server', () => {
  const read = { host: 'imap.test', port: 993, password: ' Pass 1 ', smtp_port: null, smtp_encryption: null };
  expect(toMailConnection(filled)).toMatchObject(read);
  const sending = toMailConnection({ ...filled, password: '', smtp_host: 'smtp.test ', smtp_port: '' });
  expect(sending).toMatchObject({ smtp_host: 'smtp.test', smtp_port: 587, smtp_encryption: 'tls' });
  expect(sending).not.toHaveProperty('password');
});

// A stored port of 0 becomes the usual one of a new mailbox, and null fields become the form's own
// blanks.
test('what a stored mailbox lacks has its usual value', () => {
  const stored: MailConnection = {
    id: 4,
    label: null,
    host: 'imap.test',
    port: 0,
    username: 'ann@imap.test',
    use_ssl: true,
    has_password: true,
    status: 'connected',
    last_error: null,
    last_tested_at: null,
    smtp_host: null,
    smtp_port: null,
    smtp_encryption: null,
    from_name: null,
    signature: null,
    can_send: false,
  };
  expect(toMailboxForm(stored)).toEqual({ ...NEW_MAILBOX, host: 'imap.test', username: 'ann@imap.test' });
});

// A correction holds the host and what was changed, not the whole form. A new outgoing host brings
// its port and encryption along, though only the host was typed.
test.each<[changes: Partial<MailboxForm>, sent: object]>([
  [{ label: 'Work' }, { host: 'imap.test', label: 'Work' }],
  [{ smtp_host: 'smtp.test' }, { host: 'imap.test', smtp_host: 'smtp.test', smtp_port: 587, smtp_encryption: 'tls' }],
])('of a mailbox whose host alone is known, a change of %j sends %j', (changes, sent) => {
  const record = mailConnection.read({ id: 4, host: 'imap.test' }, () => {}, '')!;
  expect(toCorrection({ ...toMailboxForm(record), ...changes }, changes, record)).toEqual(sent);
});
