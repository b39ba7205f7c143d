import { mayLoseRest } from '#components/entry/mayLoseRest.ts';
import { lostLink } from '#core/navigation/lostLink.ts';
import type { Company } from '#core/records/company.ts';
import { setCurrentCompany } from '#core/services/companies.ts';
import { endPage } from '#core/session/pageEnd.ts';
import { sendUnsentTexts } from '#core/session/sendUnsentTexts.ts';
import { readSession } from '#core/session/session.ts';
import { takeOverMembership } from '#core/session/takeOverMembership.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { routeAt } from '../../routeAt.ts';
import { redirectFor } from '../redirectFor.ts';

/**
 * Goes on in another of the person's companies, with the page loaded afresh. What they have typed in this one is saved, or
 * waits until they are back. False when they stay. `isBack`: the page still shows the other one, whose texts the server
 * would take for its present company.
 */
export async function switchCompany(id: Company['id'], isBack = false): Promise<boolean> {
  if (!isBack) await sendUnsentTexts();
  if (!(await mayLoseRest('Change company'))) return false;
  const answer = await setCurrentCompany(id);
  if (!answer.success) {
    toastFailure(answer, "You couldn't be moved to that company. Try again.");
    return false;
  }
  await takeOverMembership(); // when that fails, the header of the loaded page does it
  endPage(reloadInCompany);
  return true;
}

/** For a person who has changed companies elsewhere. What they have typed here since waits until they are back. False when they stay. */
export async function followToCompany(): Promise<boolean> {
  const mayGo = await mayLoseRest('Reload');
  if (mayGo) endPage(reloadInCompany);
  return mayGo;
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
