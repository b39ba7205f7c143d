/*
 * Sets a contract's amount and its rate side by side without an element around them, so the
 * parent's layout places both as its own children.
 */
import type { Contract } from '#core/records/contract.ts';
import { ContractAmount } from './ContractAmount.tsx';
import { ContractRate } from './ContractRate.tsx';

/** What a contract costs. Only owners read amounts. */
export function ContractTerms({ contract }: { readonly contract: Contract }) {
  return (
    <>
      <ContractAmount contract={contract} className="flex-none font-medium text-ink-2" />
      <ContractRate contract={contract} />
    </>
  );
}
