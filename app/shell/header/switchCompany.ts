import { askAboutUnsent } from '#components/entry/askAboutUnsent.ts';
import { lostLink } from '#core/navigation/lostLink.ts';
import type { Company } from '#core/records/company.ts';
import { setCurrentCompany } from '#core/services/companies.ts';
import { roleOf } from '#core/session/role.ts';
import { readSession } from '#core/session/session.ts';
import { takeOverMembership } from '#core/session/takeOverMembership.ts';
import { describePlace } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { placesFor } from '../../places.ts';
import { routeAt } from '../../routeAt.ts';
import { redirectFor } from '../redirectFor.ts';

const stays = (place: string) => describePlace(place)?.waitsForCompany === true;

/** Goes on in another of the person's companies, with the page loaded afresh. False when they stay. */
export async function switchCompany(id: Company['id']): Promise<boolean> {
  if (!(await askAboutUnsent('Change company', stays))) return false;
  const answer = await setCurrentCompany(id);
  if (!answer.success) {
    toastFailure(answer, "You couldn't be moved to that company. Try again.");
    return false;
  }
  unsentTexts.forgetBut(stays);
  await takeOverMembership(); // when that fails, the header of the loaded page does it
  reloadInCompany();
  return true;
}

/**
 * Loads the page afresh, or where the person begins if it is not for who they are in the company now. What they have just
 * looked for in the former company is opened in this one.
 */
export function reloadInCompany(): void {
  // The query holds views and filters of the former company.
  const { pathname, search } = new URL(lostLink() ?? location.pathname, location.origin);
  const session = readSession();
  const isTheirs =
    pathname !== '/403' && // what was closed to them may be open to who they are now
    redirectFor(pathname, routeAt(pathname), session, placesFor(roleOf(session))) === undefined;
  location.replace((isTheirs ? pathname : '/') + search);
}
