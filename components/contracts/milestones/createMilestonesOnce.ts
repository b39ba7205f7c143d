import { type Creation, createOnce, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import { isStillThere } from '#core/api/isStillThere.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Contract } from '#core/records/contract.ts';
import type { MilestonesForm } from '#core/records/contractForm.ts';
import { addClientMultiMilestoneContract } from '#core/services/clientContracts.ts';
import { addProjectMultiMilestoneContract } from '#core/services/projectContracts.ts';
import { type ContractOwner, requestsOf } from '../contractOwner.ts';

interface Sent {
  readonly owner: ContractOwner;
  readonly form: MilestonesForm;
  /** The contracts that the owner had before. */
  readonly known: readonly Contract['id'][];
}

interface Made {
  readonly contracts: readonly Contract[];
}

/** Creates the contracts of one form once, though the answer to a try may be lost or the page end before it. */
export async function createMilestonesOnce(
  owner: ContractOwner,
  form: MilestonesForm,
  unanswered: Unanswered<string>,
): Promise<Creation<Made>> {
  const before = await requestsOf(owner).load();
  if (!before.success) return { outcome: 'refused', answer: before }; // nothing was sent yet
  const create = createOnce(send, findMade, keptAsText<Sent>(unanswered));
  return create({ owner, form, known: before.contracts.map(({ id }) => id) });
}

const send = ({ owner: { projectId, clientId = '' }, form }: Sent) =>
  projectId ? addProjectMultiMilestoneContract(projectId, form) : addClientMultiMilestoneContract(clientId, form);

/** Where the form was corrected since, what the lost try has made goes, and all of it is made anew. */
async function findMade(tried: Sent, wanted: Sent) {
  const { load, remove } = requestsOf(tried.owner);
  const answer = await load();
  if (!answer.success) return answer;
  const contracts = madeBy(tried, answer.contracts);
  if (contracts.length === 0) return undefined;
  const isWanted = isEqualObject([tried.owner, tried.form], [wanted.owner, wanted.form]);
  if (isWanted && contracts.length === tried.form.milestones.length) return { success: true, contracts } as const;
  for (const { id } of contracts) {
    const removal = await remove(id);
    if (isStillThere(removal)) return removal;
  }
  return undefined;
}

/** The new contracts that say what was sent. Servers add the name of the whole to theirs. */
function madeBy({ form, known }: Sent, contracts: readonly Contract[]): readonly Contract[] {
  const left = contracts.filter(({ id }) => !known.includes(id));
  return form.milestones.flatMap(({ name, type, amount, end_date }) => {
    const at = left.findIndex(
      (one) =>
        one.name?.includes(name) && one.type === type && one.amount === amount && (one.end_date ?? null) === end_date,
    );
    return at < 0 ? [] : left.splice(at, 1);
  });
}
