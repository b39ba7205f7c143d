import type { Id } from '#core/lib/sameId.ts';
import { sameId } from '#core/lib/sameId.ts';

interface Person {
  readonly id: Id;
  readonly name: string;
}

/** Who is offered for what was typed after "@": the person themselves, names that begin with it, then all that contain it. */
export function findMentions<Candidate extends Person>(
  people: readonly Candidate[],
  typed: string,
  ownId: Id | undefined,
): Candidate[] {
  const query = typed.toLowerCase();
  const rank = ({ id, name }: Person) => (sameId(id, ownId) ? 0 : name.toLowerCase().startsWith(query) ? 1 : 2);
  return people.filter(({ name }) => name.toLowerCase().includes(query)).sort((one, other) => rank(one) - rank(other));
}
