/*
 * Offers the contracts of both lists in a select and shows below it how much is used of the one
 * that contractInForce gives for the choice. The choice itself is kept by the caller and changes
 * through onChoose. UsageBar looks up the usage in the app state by the contract's id, and lets
 * visibleUsage apply what the presentation mode hides before it writes anything.
 */
import { useId } from 'react';
import { contractUsageSummary } from '#core/contracts/contractUsageSummary.ts';
import { visibleUsage } from '#core/contracts/visibleUsage.ts';
import type { Contract } from '#core/records/contract.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { ContractOptions } from '../../contracts/ContractOptions.tsx';
import type { ProjectContracts } from '../../contracts/useProjectContracts.ts';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';
import { contractInForce } from './chosenContract.ts';

interface ContractChoiceProps {
  readonly contracts: ProjectContracts;
  readonly chosen: Contract['id'] | null;
  /**
   * Gets undefined for "No contract", as the empty value matches no contract's id.
   */
  readonly onChoose: (contract: Contract | undefined) => void;
}

/** Which contract the time is billed to, and how much of it is used. Nothing where there is none. */
export function ContractChoice({ contracts, chosen, onChoose }: ContractChoiceProps) {
  // Stands before the early return, since React needs the same hooks in each render.
  const id = useId();
  const all = [...contracts.own, ...contracts.ofClient];
  if (all.length === 0) return null;
  const inForce = contractInForce(contracts, chosen);
  return (
    <div className="col-span-full">
      <InputLabel htmlFor={id} value="Contract" />
      <SelectInput
        id={id}
        value={chosen ?? ''}
        onChange={(event) => onChoose(all.find((contract) => String(contract.id) === event.target.value))}
      >
        <option value="">No contract</option>
        <ContractOptions {...contracts} />
      </SelectInput>
      {inForce && <UsageBar contract={inForce} />}
    </div>
  );
}

/**
 * An empty class is falsy, so these tones fall back to the quiet text colour where they are used,
 * as does a usage without a tone.
 */
const TONES = { none: '', green: '', yellow: 'text-warning-ink', red: 'text-danger-ink' } as const;

function UsageBar({ contract }: { readonly contract: Contract }) {
  const { hides } = usePresentationMode();
  const summary = contractUsageSummary(contract, useAppContext().state.contractUsage[contract.id]);
  // Without a summary there is no bar, though the contract stays selectable.
  if (!summary) return null;
  const usage = visibleUsage(summary, hides);
  return (
    <div title={usage.label} className="mt-2">
      <p className={`mb-1 truncate text-12 ${TONES[usage.tone ?? 'none'] || 'text-ink-3'}`}>{usage.label}</p>
      <div className="tlm-meter h-1">
        <i className={usage.color} style={{ width: `${usage.pct}%` }} />
      </div>
    </div>
  );
}
