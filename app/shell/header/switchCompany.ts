import { sameId } from '#core/lib/sameId.ts';
import type { Company } from '#core/records/company.ts';
import type { UserData } from '#core/records/person.ts';
import { setCurrentCompany } from '#core/services/companies.ts';
import { loadUsers } from '#core/services/members.ts';
import { enterCompany, readSession } from '#core/session/session.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { places } from '../../places.ts';
import { routeAt } from '../../routeAt.ts';
import { redirectFor } from '../redirectFor.ts';

/** Goes on in another of the person's companies, with the page loaded afresh. False when the server refused. */
export async function switchCompany(id: Company['id']): Promise<boolean> {
  const answer = await setCurrentCompany(id);
  if (!answer.success) {
    toastFailure(answer, "You couldn't be moved to that company. Try again.");
    return false;
  }
  await takeOverMembership(); // when that fails, the header of the loaded page does it
  reloadInCompany();
  return true;
}

/** Loads the page afresh, or where the person begins if it is not for who they are in the company now. */
export function reloadInCompany(): void {
  const { pathname } = location; // the query holds views and filters of the former company
  const isTheirs = redirectFor(pathname, routeAt(pathname), readSession(), places) === undefined;
  location.replace(isTheirs ? pathname : '/');
}

/** Stores who the person is in the company that the server works in now. Says whether it could be learnt. */
export async function takeOverMembership(): Promise<boolean> {
  const answer = await loadUsers();
  if (!answer.success) return false;
  const own = answer.users.find((member) => sameId(member.user_id, readSession()?.user_id));
  if (!own) return false;
  const { id, company_id, name, email, color, user_role, status, image_url, created_at, timezone } = own;
  enterCompany({
    role: user_role as UserData['role'], // workers never sign in
    companyUser: { id, company_id, name, email, color, user_role, status, image_url, created_at, timezone },
  });
  return true;
}
