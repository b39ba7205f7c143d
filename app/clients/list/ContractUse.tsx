import { ContractHealthBar } from '#components/contracts/list/ContractHealthBar.tsx';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { contractUsageSummary } from '#core/contracts/contractUsageSummary.ts';
import { visibleUsage } from '#core/contracts/visibleUsage.ts';
import type { Dayjs } from '#core/lib/time.ts';
import type { Contract } from '#core/records/contract.ts';

interface ContractUseProps {
  readonly contract: Contract;
  /** The day on which it was counted, if that wasn't today. */
  readonly countedOn: Dayjs | undefined;
}

/** How much of a contract is used, in words above a thin bar. */
export function ContractUse({ contract, countedOn }: ContractUseProps) {
  const { hides } = usePresentationMode();
  const summary = contractUsageSummary(contract, undefined, countedOn);
  if (!summary) return <span className="text-ink-3">No activity</span>;
  const { tone, color, pct, label } = visibleUsage(summary, hides);
  return (
    <span className="block max-w-140">
      <span className="tlm-num block max-md:whitespace-normal md:truncate" title={label}>
        {label}
      </span>
      <ContractHealthBar {...{ tone, color, pct }} title={label} tip="" className="pt-1" />
    </span>
  );
}
