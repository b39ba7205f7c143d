import type { Claim } from '#core/records/client.ts';
import type { UserData } from '#core/records/person.ts';
import { readSession } from '#core/session/session.ts';

/** The session of the one who was invited, if it is they who are signed in. */
export function invitedSession({ email }: Claim): UserData | undefined {
  const session = readSession();
  return session?.email.toLowerCase() === email.toLowerCase() ? session : undefined;
}
