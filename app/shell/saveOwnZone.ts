import { unasked } from '#core/api/unasked.ts';
import { sameId } from '#core/lib/sameId.ts';
import { isKnownZone, ownZone } from '#core/lib/zones.ts';
import { updateCompanyUser } from '#core/services/members.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { changeRow } from '#core/store/lists.ts';

/**
 * Gives the person's profile the zone of their browser where the server says that it has none, as after an invitation: their
 * days would be the company's, wherever they live.
 */
export async function saveOwnZone(store: AppStore): Promise<void> {
  const { userData, company_users } = store.now();
  if (!userData || userData.is_impersonated) return; // that would be the operator's zone
  const own = company_users.find(({ id }) => sameId(id, userData.companyUser.id));
  const isEmpty = own?.timezone === null || own?.timezone === ''; // an answer without the field doesn't say so
  const timezone = ownZone();
  if (!own || !isEmpty || !isKnownZone(timezone)) return;
  const answer = await updateCompanyUser(own.id, { timezone }, unasked());
  if (answer.success) store.setItemFn('company_users', (people) => changeRow(people, own.id, () => ({ timezone })));
}
