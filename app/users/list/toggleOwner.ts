import { isUnanswered } from '#core/api/isUnanswered.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { loadUsers, toggleCompanyOwner } from '#core/services/members.ts';

/** Tags or untags an owner. A second request would take the first back, so after a lost answer the list is looked at. */
export async function toggleOwner({
  id,
  is_owner: before,
}: Pick<CompanyUser, 'id' | 'is_owner'>): Promise<ServiceResult<{ is_owner: boolean }>> {
  const answer = await toggleCompanyOwner(id);
  if (answer.success || !isUnanswered(answer)) return answer;
  const list = await loadUsers();
  const is_owner = list.success ? list.users.find((member) => sameId(member.id, id))?.is_owner : undefined;
  return is_owner === undefined || is_owner === before ? answer : { success: true, is_owner };
}
