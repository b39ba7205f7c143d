/*
 * Turns the losses worked out by accessLoss into at most one question, and answers true when the
 * change may go on. The lone vaults are looked up first, because their warning is added to
 * whichever question is asked. Changes to oneself are handled before changes to others, whose lost
 * role or sign-in alone raises no question.
 */
import { listed } from '#core/lib/listed.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import type { accessLoss } from './accessLoss.ts';
import { type Company, findLoneVaults } from './findLoneVaults.ts';

/** Asks before somebody shuts themselves out, or the last one who can open a vault. Says whether the change is meant. */
export async function confirmAccessLoss(
  member: Pick<CompanyUser, 'id' | 'user_id' | 'name'>,
  lost: ReturnType<typeof accessLoss>,
  company: Company,
): Promise<boolean> {
  const { name } = member;
  const isOwn = sameId(member.id, company.viewerId);
  // An empty list adds no warning, while undefined means the lookup failed and still leads to one.
  const vaults = lost.vaults ? await findLoneVaults(member, company) : [];
  const warning = describeVaults(isOwn ? 'You' : name, vaults);
  // Has to come before the admin case: an admin who becomes inactive loses both, and should read
  // the wider consequence.
  if (isOwn && lost.signIn) {
    return confirmed({
      title: 'Take away your own access?',
      message: `You are signed out of this company, and only another admin can let you in again.${warning}`,
      confirmLabel: 'Take it away',
    });
  }
  if (isOwn && lost.admin) {
    return confirmed({
      title: 'Give up your own admin role?',
      message: `This page and all that is for admins close to you, and only another admin can open them again.${warning}`,
      confirmLabel: 'Give it up',
    });
  }
  if (!warning) return true;
  return confirmed({
    title: `Take away the access of ${name}?`,
    message: warning.trim(),
    confirmLabel: 'Take it away',
  });
}

/**
 * The texts start with a space because they follow another sentence; where one stands alone, the
 * caller trims it.
 */
function describeVaults(who: string, vaults: readonly string[] | undefined): string {
  const [have, are] = who === 'You' ? ['have', 'you are'] : ['has', 'they are'];
  if (!vaults)
    return ` It couldn't be found out whether ${who === 'You' ? 'you' : who} alone ${have} the key to a vault.`;
  if (vaults.length === 0) return '';
  return ` ${who} alone ${have} the key to the vault of ${listed(vaults)}: nobody can open it until ${are} back.`;
}
