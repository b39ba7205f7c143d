import { isUnanswered } from '#core/api/isUnanswered.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { loadUsers, toggleCompanyOwner } from '#core/services/members.ts';

/**
 * Tags or untags an owner, as the page has offered it. The request turns the tag over, so it is sent only while the other
 * state holds: a colleague may have been faster, or the answer to a first try was lost.
 */
export async function toggleOwner({
  id,
  is_owner: before,
}: Pick<CompanyUser, 'id' | 'is_owner'>): Promise<ServiceResult<{ is_owner: boolean }>> {
  const isDone = async (): Promise<ServiceResult<{ readonly is: boolean }>> => {
    const list = await loadUsers(new AbortController().signal); // with one it shares no older answer
    if (!list.success) return list;
    return { success: true, is: list.users.some((member) => sameId(member.id, id) && member.is_owner !== before) };
  };
  const earlier = await isDone();
  if (!earlier.success) return earlier;
  if (earlier.is) return { success: true, is_owner: !before };
  const answer = await toggleCompanyOwner(id);
  if (answer.success || !isUnanswered(answer)) return answer;
  const since = await isDone();
  return since.success && since.is ? { success: true, is_owner: !before } : answer;
}
