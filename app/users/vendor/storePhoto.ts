import { explained } from '#core/api/explained.ts';
import { asSentence } from '#core/lib/asSentence.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { saveCompanyUserProfile } from '#core/services/members.ts';
import { toastWithStep } from '#ui/toasts/toasts.ts';

/** Milliseconds: there is no other place to give a vendor a photo. */
const OFFERED = 30_000;

/** Stores the photo of somebody who is there already; if that fails, it can be tried again. */
export async function storePhoto(
  member: CompanyUser,
  photo: File,
  onStored: (member: CompanyUser) => void,
): Promise<void> {
  const answer = await saveCompanyUserProfile(member.id, {}, photo);
  if (answer.success) return onStored(answer.company_user);
  if (answer.signedOut || answer.authExpired) return;
  const { message } = explained(answer);
  const reason = message ? ` ${asSentence(message)}` : '';
  toastWithStep(
    `The photo of ${member.name} couldn't be stored.${reason}`,
    'Try again',
    () => storePhoto(member, photo, onStored),
    { duration: OFFERED },
  );
}
