import { contractTypeLabel } from '#core/contracts/contractTypes.ts';
import type { Contract } from '#core/records/contract.ts';
import type { ProjectContracts } from './useProjectContracts.ts';

/** The contracts of a project as the options of a select, with headings where its client has some, too. */
export function ContractOptions({ own, ofClient }: ProjectContracts) {
  if (own.length === 0 || ofClient.length === 0) return [...own, ...ofClient].map(toOption);
  return (
    <>
      <optgroup label="Project Contracts">{own.map(toOption)}</optgroup>
      <optgroup label="Client Contracts">{ofClient.map(toOption)}</optgroup>
    </>
  );
}

/** "Care plan 2026 (Retainer) ★": the star marks a default. */
const toOption = ({ id, name, type, is_default }: Contract) => (
  <option key={id} value={id}>
    {`${name ?? ''} (${contractTypeLabel(type)})${is_default ? ' ★' : ''}`.trim()}
  </option>
);
