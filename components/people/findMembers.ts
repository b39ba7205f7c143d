import { foldText } from '#core/lib/foldText.ts';
import { sameId, type Id } from '#core/lib/sameId.ts';

interface Named {
  readonly id: Id;
  readonly name?: string | null;
}

/** The people with `search` in their name: the viewer first, then those whose name begins with it. */
export function findMembers<Member extends Named>(
  members: readonly Member[],
  search: string,
  viewerId: Id | undefined,
): Member[] {
  const sought = foldText(search);
  const found = members.flatMap((member) => {
    const at = member.name ? foldText(member.name).indexOf(sought) : -1;
    return at < 0 ? [] : { member, rank: sameId(member.id, viewerId) ? 0 : at === 0 ? 1 : 2 };
  });
  return found.sort((a, b) => a.rank - b.rank).map(({ member }) => member);
}
