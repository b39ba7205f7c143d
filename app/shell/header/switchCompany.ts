import { askAboutUnsent, waitsForCompany } from '#components/entry/askAboutUnsent.ts';
import { mayLoseRest } from '#components/entry/mayLoseRest.ts';
import { lostLink } from '#core/navigation/lostLink.ts';
import type { Company } from '#core/records/company.ts';
import { setCurrentCompany } from '#core/services/companies.ts';
import { endPage } from '#core/session/pageEnd.ts';
import { readSession } from '#core/session/session.ts';
import { takeOverMembership } from '#core/session/takeOverMembership.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { routeAt } from '../../routeAt.ts';
import { redirectFor } from '../redirectFor.ts';

/**
 * Goes on in another of the person's companies, with the page loaded afresh. False when they stay. `isBack`: the page still
 * shows that company, where they have typed what isn't saved.
 */
export async function switchCompany(id: Company['id'], isBack = false): Promise<boolean> {
  if (!isBack && !(await askAboutUnsent('Change company', waitsForCompany))) return false;
  if (!(await mayLoseRest('Change company'))) return false;
  const answer = await setCurrentCompany(id);
  if (!answer.success) {
    toastFailure(answer, "You couldn't be moved to that company. Try again.");
    return false;
  }
  if (!isBack) unsentTexts.forgetBut(waitsForCompany);
  await takeOverMembership(); // when that fails, the header of the loaded page does it
  endPage(reloadInCompany);
  return true;
}

/** For a person who has changed companies elsewhere, where nobody asked about what they have typed here since. */
export async function followToCompany(): Promise<void> {
  if (!(await askAboutUnsent('Reload', waitsForCompany)) || !(await mayLoseRest('Reload'))) return;
  unsentTexts.forgetBut(waitsForCompany);
  endPage(reloadInCompany);
}

/**
 * Loads the page afresh, or where the person begins if it is not for who they are in the company now. What they have just
 * looked for in the former company is opened in this one.
 */
export function reloadInCompany(): void {
  // The query holds views and filters of the former company.
  const { pathname, search } = new URL(lostLink() ?? location.pathname, location.origin);
  const isTheirs =
    pathname !== '/403' && // what was closed to them may be open to who they are now
    redirectFor(pathname, routeAt(pathname), readSession()) === undefined;
  location.replace((isTheirs ? pathname : '/') + search);
}
