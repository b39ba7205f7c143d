import type { MailConnection } from '../records/settings.ts';

type Access = Pick<MailConnection, 'host' | 'port' | 'username' | 'use_ssl' | 'smtp_host' | 'smtp_port'>;

/** On a port from 1024 on, anybody who has an account at the host may listen: that is a server of its own. */
const serverAt = (host: string | null, port: number | null) =>
  host && host.toLowerCase() + (Number(port) < 1024 ? '' : `:${port}`);

/**
 * Whether new settings of a mailbox would send its saved password to somebody for whom it was not typed, or unprotected:
 * whoever sits down at an open page could name a server of theirs.
 */
export function needsPasswordAgain(saved: Access, next: Access): boolean {
  const incoming = serverAt(saved.host, saved.port);
  const outgoing = serverAt(next.smtp_host, next.smtp_port);
  return (
    next.username !== saved.username ||
    (saved.use_ssl && !next.use_ssl) ||
    serverAt(next.host, next.port) !== incoming ||
    Boolean(outgoing && outgoing !== incoming && outgoing !== serverAt(saved.smtp_host, saved.smtp_port))
  );
}
