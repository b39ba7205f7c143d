import type { Contract } from '#core/records/contract.ts';
import type { ContractFormValues } from '#core/records/contractForm.ts';
import { getContractHistory } from '#core/services/contracts.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { useMoneyText } from '../../presentation/useMoneyText.ts';
import { historyChart } from './historyChart.ts';

interface ContractHistoryChartProps {
  readonly contractId: Contract['id'];
  readonly contract: Pick<ContractFormValues, 'type'>;
}

/** What a contract has used in its last weeks or months; nothing as long as that isn't known. */
export function ContractHistoryChart({ contractId, contract }: ContractHistoryChartProps) {
  const moneyText = useMoneyText();
  const { data } = useRequest(String(contractId), () => getContractHistory(contractId));
  if (!data) return null;
  const { isMoney, isWeekly, bars, target, line } = historyChart(data, contract.type);
  if (bars.length === 0) return null;
  const write = (value: number) => (isMoney ? moneyText(value, 'clientRate', 'whole') : `${value.toFixed(1)} hr`);

  return (
    <figure className="mb-1 text-11 text-ink-3">
      <figcaption className="flex justify-between gap-3">
        <span>{`Last ${bars.length} ${isWeekly ? 'weeks' : 'months'}`}</span>
        {target && (
          <span>
            Target <b className="tlm-num font-medium text-ink-2">{write(Number(target.value))}</b>
            {UNITS[target.period]}
          </span>
        )}
      </figcaption>
      <div className="relative mt-1.5 mb-1 flex h-15 items-end gap-1.5">
        {bars.map(({ period, value, own, height, ownHeight, isOver }) => {
          const text = `${period.label} · ${write(value)}${own > 0 ? ` · ${write(own)} your time` : ''}${period.is_current ? ' (in progress)' : ''}`;
          return (
            <HoverTooltip key={period.start_date} text={text} className="flex h-full flex-1 items-end">
              <span
                role="img"
                aria-label={text}
                className={`contract-history ${isOver ? 'is-over' : ''} ${period.is_current ? 'opacity-60' : ''}`}
                style={{ height: `${height}%` }}
              >
                {own > 0 && <i style={{ height: `${ownHeight}%` }} />}
              </span>
            </HoverTooltip>
          );
        })}
        {line !== undefined && (
          <hr
            className="pointer-events-none absolute inset-x-0 m-0 border-0 border-t border-dashed border-ink-2"
            style={{ bottom: `${line}%` }}
          />
        )}
      </div>
      <div className="flex gap-1.5 text-10" aria-hidden="true">
        {bars.map(({ period }) => (
          <span key={period.start_date} className="min-w-0 flex-1 truncate text-center">
            {period.label}
          </span>
        ))}
      </div>
    </figure>
  );
}

const UNITS: Readonly<Record<string, string>> = { weekly: ' / week', monthly: ' / month' };
