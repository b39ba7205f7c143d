import { contractTypeLabel } from '#core/contracts/contractTypes.ts';
import type { Contract } from '#core/records/contract.ts';
import type { ContractLists } from './contractLists.ts';

/** Says from which contract the edited one takes over as it becomes the default; nothing when there is none. */
export function defaultHint(lists: Omit<ContractLists, 'place'>, edited: Contract | undefined): string | undefined {
  const own = lists.contracts.find((contract) => contract.is_default);
  const former = own ?? lists.clientContracts.find((contract) => contract.is_default && !contract.excluded);
  if (!former || former.id === edited?.id) return undefined;
  const subject = former.name ? `“${former.name}”` : `The ${contractTypeLabel(former.type).toLowerCase()} contract`;
  return `${subject} stops being the default${own ? '' : ' in this project'}.`;
}
