import { now, readInstant } from '#core/lib/time.ts';

/** "Active now", or "Last seen 2 hours ago"; nothing for a time that is missing or unreadable. */
export function formatLastSeen(lastActiveAt: string | null | undefined): string | undefined {
  const then = readInstant(lastActiveAt);
  if (!then) return undefined;
  return now().diff(then, 'minute') < 5 ? 'Active now' : `Last seen ${then.from(now())}`;
}
