/*
 * Draws a contract's type as a small badge, with both its class and its words looked up from the
 * type.
 */
import { contractTypeBadge, contractTypeLabel } from '#core/contracts/contractTypes.ts';
import type { Contract } from '#core/records/contract.ts';

export function ContractTypeBadge({ type }: Pick<Contract, 'type'>) {
  return <span className={`tlm-badge flex-none ${contractTypeBadge(type)}`}>{contractTypeLabel(type)}</span>;
}
