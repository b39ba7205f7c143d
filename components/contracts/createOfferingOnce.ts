import { createOnce, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import { mayBePrice } from '#core/contracts/mayBePrice.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Offering } from '#core/records/contract.ts';
import { createOffering, listOfferings, updateOffering } from '#core/services/offerings.ts';

type Terms = Parameters<typeof createOffering>[0];

interface Sent {
  readonly terms: Terms;
  /** The offerings that there were before. */
  readonly known: readonly Offering['id'][];
}

/** Gives what creates the offering of one form once, though the answer to a try may be lost or the page end before it. */
export function createOfferingOnce(unanswered: Unanswered<string>) {
  const create = createOnce(
    ({ terms }: Sent) => createOffering(terms),
    async ({ terms: sent, known }, { terms: wanted }) => {
      const answer = await listAll();
      if (!answer.success) return answer;
      const made = answer.offerings.find(
        ({ id, name, type, ...price }) =>
          !known.includes(id) && name === sent.name && type === sent.type && mayBePrice(price, sent),
      );
      if (!made || isEqualObject(sent, wanted)) return made && { success: true };
      return updateOffering(made.id, wanted);
    },
    keptAsText<Sent>(unanswered),
  );
  return async (terms: Terms) => {
    const before = await listAll();
    if (!before.success) return before;
    return (await create({ terms, known: before.offerings.map(({ id }) => id) })).answer;
  };
}

const listAll = () => listOfferings({ includeArchived: true });
