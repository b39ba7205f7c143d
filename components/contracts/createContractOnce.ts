import { createOnce, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import { mayBePrice } from '#core/contracts/mayBePrice.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Contract } from '#core/records/contract.ts';
import type { ContractFormValues } from '#core/records/contractForm.ts';
import { type ContractOwner, requestsOf } from './contractOwner.ts';

interface Sent {
  readonly form: ContractFormValues;
  /** The contracts that the owner had before. */
  readonly known: readonly Contract['id'][];
}

/** Gives what creates the contract of one form once, though the answer to a try may be lost or the page end before it. */
export function createContractOnce(owner: ContractOwner, unanswered: Unanswered<string>) {
  const { add, load, update } = requestsOf(owner);
  return createOnce(
    ({ form }: Sent) => add(form),
    async ({ form: sent, known }, { form: wanted }) => {
      const answer = await load();
      if (!answer.success) return answer;
      const contract = answer.contracts.find(
        ({ id, name, type, ...price }) =>
          !known.includes(id) && type === sent.type && (name ?? '') === sent.name.trim() && mayBePrice(price, sent),
      );
      if (!contract || isEqualObject(sent, wanted)) return contract && { success: true, contract };
      return update(contract.id, wanted);
    },
    keptAsText<Sent>(unanswered),
  );
}
