import { ContractHealthBar } from '#components/contracts/list/ContractHealthBar.tsx';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { contractUsageSummary } from '#core/contracts/contractUsageSummary.ts';
import { visibleUsage } from '#core/contracts/visibleUsage.ts';
import type { Dayjs } from '#core/lib/time.ts';
import type { Contract } from '#core/records/contract.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface ContractProgressProps {
  readonly contract: Contract;
  /** The day on which its usage was counted, if that wasn't today. */
  readonly countedOn: Dayjs | undefined;
}

/** A bar of what is used of a contract. The pointer is told its terms as well. */
export function ContractProgress({ contract, countedOn }: ContractProgressProps) {
  const { hides } = usePresentationMode();
  const moneyText = useMoneyText();
  const summary = contractUsageSummary(contract, undefined, countedOn);
  const usage = summary && visibleUsage(summary, hides);
  const { name, type, amount, rate, budgeted_hours, weekly_hours_limit, start_date, end_date } = contract;
  const terms = [
    name,
    amount !== null && `Amount: ${moneyText(amount, 'clientRate', 'localShort')}`,
    rate !== null && type !== 'at_cost' && `Rate: ${moneyText(rate, 'clientRate', 'short')}/hr`,
    budgeted_hours && `Budget: ${budgeted_hours} hrs`,
    weekly_hours_limit && `Weekly cap: ${weekly_hours_limit} hrs`,
    start_date && `Start: ${start_date}`,
    end_date && `End: ${end_date}`,
    usage?.text && `Progress: ${usage.label}`,
  ];
  const tip = terms.filter(Boolean).join('\n');
  if (!usage) {
    return (
      <HoverTooltip text={tip} className="block text-ink-3">
        No activity
      </HoverTooltip>
    );
  }
  const { color, pct, label } = usage; // without its tone, a green bar is as long as what is used
  return <ContractHealthBar {...{ color, pct, tip }} title={label} className="py-2" />;
}
