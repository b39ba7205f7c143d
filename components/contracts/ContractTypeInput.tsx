/*
 * Offers the contract types as a select, in the order of CONTRACT_TYPE_ORDER, and passes the other
 * props, value included, on to SelectInput.
 */
import type { ComponentProps } from 'react';
import { CONTRACT_TYPE_ORDER, contractTypeLabel } from '#core/contracts/contractTypes.ts';
import type { ContractType } from '#core/records/contract.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';

interface ContractTypeInputProps extends Omit<ComponentProps<typeof SelectInput>, 'value' | 'onChange' | 'children'> {
  readonly value: ContractType;
  readonly onChange: (type: ContractType) => void;
}

/** How something is priced. */
export function ContractTypeInput({ onChange, ...select }: ContractTypeInputProps) {
  // The DOM gives a plain string; the cast holds because the options are built from contract types
  // alone.
  return (
    <SelectInput {...select} onChange={({ target }) => onChange(target.value as ContractType)}>
      {CONTRACT_TYPE_ORDER.map((type) => (
        <option key={type} value={type}>
          {contractTypeLabel(type)}
        </option>
      ))}
    </SelectInput>
  );
}
