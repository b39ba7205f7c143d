import { sameId } from '#core/lib/sameId.ts';
import type { UserData } from '#core/records/person.ts';
import { readSession } from '#core/session/session.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';

/**
 * Asks before somebody is signed in to an account that came with an address: a stranger who wrote it would read all that
 * is typed there. Resolves to whether the person goes on.
 */
export function confirmAccount({ name, email, user_id }: Partial<UserData>): Promise<boolean> {
  const present = readSession();
  const leaves = present && !sameId(present.user_id, user_id) ? `\n${present.email} will be signed out.` : '';
  return confirmed({
    title: `Sign in as ${email || name || 'somebody new'}?`,
    message: `Go on only if you have just asked for this yourself. If a link brought you here, the account may be somebody else's.${leaves}`,
    confirmLabel: 'Sign in',
    danger: false,
  });
}
