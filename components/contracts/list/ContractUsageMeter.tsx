import type { ReactNode } from 'react';
import { profitText } from '#core/contracts/priceProgress.ts';
import type { Contract } from '#core/records/contract.ts';
import { Confidential } from '../../presentation/Confidential.tsx';
import { Money } from '../../presentation/Money.tsx';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';
import { ContractHealthBar } from './ContractHealthBar.tsx';
import { usageMeter } from './usageMeter.ts';

interface ContractUsageMeterProps {
  readonly contract: Contract;
  /** Stands at the left of the figures. */
  readonly children?: ReactNode;
}

/** How much of a contract is used: figures, and a bar below them. */
export function ContractUsageMeter({ contract, children }: ContractUsageMeterProps) {
  const { isAdmin, hides } = usePresentationMode();
  const meter = usageMeter(contract);
  const line = (figures?: ReactNode) => (
    <div className="mt-0.5 flex h-5 items-center gap-2 text-ink-3">
      {children}
      <span className="flex h-4 min-w-0 flex-1 flex-wrap justify-end gap-x-2 overflow-hidden whitespace-nowrap">
        {figures}
      </span>
    </div>
  );

  if (!meter) return line();
  if (meter.of === 'limit') {
    const { textWithoutMoney, text, tone, fillClass, pct } = meter;
    const isHidden = textWithoutMoney !== undefined && (!isAdmin || hides('clientRate'));
    return (
      <>
        {line()}
        <ContractHealthBar tone={tone} color={fillClass} pct={pct} title={isHidden ? textWithoutMoney : text} />
      </>
    );
  }
  if (meter.of === 'periods') {
    const { unit, last, current } = meter;
    const scale = Math.max(last, current, 1);
    return (
      <>
        {line(
          <>
            <span>{`Last ${unit}: ${last} hrs`}</span>
            <span>{`This ${unit}: ${current} hrs`}</span>
          </>,
        )}
        <div className="grid grid-cols-2 gap-3">
          <span className="contract-health-bar">
            <i className="bg-primary" style={{ width: `${(last / scale) * 100}%` }} />
          </span>
          <span className="contract-health-bar">
            <i
              className={current > last ? 'bg-danger' : 'bg-success'}
              style={{ width: `${(current / scale) * 100}%` }}
            />
          </span>
        </div>
      </>
    );
  }
  const { hours, paidHours, pct, profit, color, invoiced, invoicedPct } = meter;
  const seesProfit = isAdmin && !hides('profit');
  return (
    <>
      {line(
        <>
          <span>
            {`${hours} hrs`}
            {paidHours > 0 && ` / ${paidHours.toFixed(1)} hrs equiv`}
          </span>
          {isAdmin && profit !== undefined && (
            <span className={INKS[color]}>
              <Confidential isHidden={hides('profit')}>{profitText(profit)}</Confidential>
            </span>
          )}
          {isAdmin && invoiced > 0 && (
            <span>
              <Money amount={invoiced} kind="clientRate" format="whole" /> invoiced
            </span>
          )}
        </>,
      )}
      <span className="contract-health-bar">
        {isAdmin && <i className="is-invoiced" style={{ width: `${invoicedPct}%` }} />}
        <i className={seesProfit ? color : 'bg-primary'} style={{ width: `${pct}%` }} />
      </span>
    </>
  );
}

const INKS: Readonly<Record<string, string>> = {
  'bg-danger': 'text-danger-ink',
  'bg-warning': 'text-warning-ink',
  'bg-success': 'text-success-ink',
};
