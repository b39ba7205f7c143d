import { withContract, withoutContract } from '#core/contracts/activeContracts.ts';
import { usageOf } from '#core/contracts/withNewerUsage.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Contract } from '#core/records/contract.ts';
import type { Project } from '#core/records/project.ts';
import type { ContractLists } from './contractLists.ts';
import { type ContractOwner, keyOf, ownerOf } from './contractOwner.ts';

/** What a change of one contract does to each list, whether that shows the contract or not. */
type ListEdit = (lists: ContractLists) => ContractLists;

function inEach(edit: (contracts: readonly Contract[], lists: ContractLists) => readonly Contract[]): ListEdit {
  return (lists) => {
    const contracts = edit(lists.contracts, lists);
    const clientContracts = edit(lists.clientContracts, lists);
    const isSame = contracts === lists.contracts && clientContracts === lists.clientContracts;
    return isSame ? lists : { ...lists, contracts, clientContracts };
  };
}

/** As the server has it now. A new one comes to those of its owner; a month says itself what belongs to it. */
export const saved = (contract: Contract) =>
  inEach((contracts, lists) => {
    const former = contracts.find(({ id }) => sameId(id, contract.id));
    if (!former) {
      const isOwners = contracts === lists.contracts && !lists.place.month && isOwnedBy(lists.place, contract);
      const all = withContract(contracts, contract);
      if (isOwners) return all;
      return contract.is_default ? withoutContract(all, contract.id) : contracts;
    }
    if (!lists.place.month) return withContract(contracts, contract);
    const { hours_total, invoiced_amount } = former;
    return withContract(contracts, { ...contract, ...usageOf(former), hours_total, invoiced_amount });
  });

function isOwnedBy(owner: ContractOwner, contract: Contract): boolean {
  const its = ownerOf(contract);
  return its !== undefined && keyOf(its) === keyOf(owner);
}

export const removed = (contract: Contract) => inEach((contracts) => withoutContract(contracts, contract.id));

/** An owner has one default, or none. */
export const withDefault = (owner: ContractOwner, id: Contract['id'] | undefined) =>
  inEach((contracts) => {
    const isWrong = (one: Contract) => one.is_default !== sameId(one.id, id) && isOwnedBy(owner, one);
    return contracts.some(isWrong)
      ? contracts.map((one) => (isWrong(one) ? { ...one, is_default: !one.is_default } : one))
      : contracts;
  });

/** Taken out of a project that inherits it, or back into it. */
export const excluded =
  (projectId: Project['id'], id: Contract['id'], isExcluded: boolean): ListEdit =>
  (lists) =>
    sameId(lists.place.projectId, projectId)
      ? {
          ...lists,
          clientContracts: lists.clientContracts.map((one) =>
            sameId(one.id, id) ? { ...one, excluded: isExcluded } : one,
          ),
        }
      : lists;
