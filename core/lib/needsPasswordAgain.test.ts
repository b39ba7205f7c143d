/*
 * Checks which changes to a mailbox's settings call for its password again. Each row has the saved
 * settings, the changes laid over them and the expected answer.
 */
import { expect, test } from 'vitest';
import { needsPasswordAgain } from './needsPasswordAgain.ts';

const READS = { host: 'imap.test', port: 993, username: 'ann', use_ssl: true, smtp_host: null, smtp_port: null };
const SENDS = { ...READS, smtp_host: 'smtp.test', smtp_port: 587 };

// Ports below 1024 count as one server per host: 993 and 143 both give "imap.test", while 9930
// gives "imap.test:9930" and so a different one.
test.each([
  [READS, {}, false],
  [READS, { username: 'bob' }, true],
  [READS, { host: 'IMAP.test', port: 143 }, false], // the same program's other port
  [READS, { host: 'imap.evil.test' }, true],
  [READS, { port: 9930 }, true],
  [READS, { use_ssl: false }, true],
  [{ ...READS, use_ssl: false }, { use_ssl: true }, false],
  [READS, { smtp_host: 'smtp.test', smtp_port: 587 }, true],
  [READS, { smtp_host: 'imap.test', smtp_port: 465 }, false], // which has the password
  [SENDS, { smtp_port: 465 }, false],
  [SENDS, { smtp_port: 5870 }, true],
  [SENDS, { smtp_host: 'smtp.evil.test' }, true],
  [SENDS, { smtp_host: '', smtp_port: null }, false],
])('a mailbox %j that gets %j needs its password again: %s', (saved, changes, isNeeded) => {
  // Fields that a row doesn't change keep their saved value.
  expect(needsPasswordAgain(saved, { ...saved, ...changes })).toBe(isNeeded);
});
