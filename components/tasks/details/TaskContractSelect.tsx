/*
 * Lets somebody choose the contract a task is billed under, or leave it to the default, which is
 * stored as null. The contracts are split into the project's own and the client's, for the option
 * groups and for finding the name of the default. A choice is turned back into a contract id and
 * handed to chooseField together with the edited task.
 */
import { useId } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Contract } from '#core/records/contract.ts';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { ContractOptions } from '../../contracts/ContractOptions.tsx';
import { chooseField } from './chooseField.ts';
import type { EditedTask } from './SavedField.tsx';

/** A contract that a task can be billed under; an inherited one is the client's. */
export type TaskContract = Contract & { readonly inherited?: boolean };

interface TaskContractSelectProps extends Omit<EditedTask, 'saved'> {
  readonly contracts: readonly TaskContract[];
}

export function TaskContractSelect({ contracts, ...edited }: TaskContractSelectProps) {
  const id = useId();
  const own = contracts.filter(({ inherited }) => !inherited);
  const ofClient = contracts.filter(({ inherited }) => inherited);
  // Own contracts are searched first, so a default of the project wins over an inherited one when
  // both are marked.
  const byDefault = [...own, ...ofClient].find(({ is_default }) => is_default);
  const { project_contract_id } = edited.taskData;
  // A task may still refer to a contract that is no longer offered. It then gets an option of its
  // own, since the select would otherwise have no option matching its value.
  const isListed =
    project_contract_id === null || contracts.some(({ id: listed }) => sameId(listed, project_contract_id));

  // The select gives text, so the contract is looked up and its own id is passed on. The empty
  // value of the default option matches no contract and becomes null.
  const choose = (value: string) =>
    chooseField(edited, 'project_contract_id', contracts.find((contract) => sameId(contract.id, value))?.id ?? null);

  return (
    <div>
      <InputLabel htmlFor={id} value="Contract" />
      <SelectInput
        id={id}
        savesAtOnce={edited.onAutoUpdate !== undefined}
        value={project_contract_id ?? ''}
        onChange={(event) => choose(event.target.value)}
      >
        <option value="">{byDefault ? `Default (${byDefault.name ?? ''})` : 'Default'}</option>
        {!isListed && <option value={project_contract_id}>A contract that has ended</option>}
        <ContractOptions own={own} ofClient={ofClient} />
      </SelectInput>
    </div>
  );
}
