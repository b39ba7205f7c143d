import { contractTypeLabel } from '#core/contracts/contractTypes.ts';
import { dayIn } from '#core/lib/time.ts';
import type { Contract } from '#core/records/contract.ts';
import type { ContractFormValues } from '#core/records/contractForm.ts';
import type { ContractLists } from './contractLists.ts';
import { dayName } from './dayName.ts';

/** Says from which contract the edited one takes over as it becomes the default, and when; nothing when there is none. */
export function defaultHint(
  lists: Omit<ContractLists, 'place'>,
  edited: Contract | undefined,
  { start_date: start }: Pick<ContractFormValues, 'start_date'>,
): string | undefined {
  const own = lists.contracts.find((contract) => contract.is_default);
  const former = own ?? lists.clientContracts.find((contract) => contract.is_default && !contract.excluded);
  if (!former || former.id === edited?.id) return undefined;
  const subject = former.name ? `“${former.name}”` : `the ${contractTypeLabel(former.type).toLowerCase()} contract`;
  // Only a new one takes over days that have passed.
  const isToday = !start || start === dayIn(0) || (edited !== undefined && start < dayIn(0));
  return `From ${isToday ? 'today' : dayName(start)} on, it takes over from ${subject}${own ? '' : ' in this project'}.`;
}
