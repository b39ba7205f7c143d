/*
 * Draws what usageMeter works out for a contract: a line of figures and, below it, the bars. Where
 * there is no meter the line stays, for the children and an even height, and the bars are left
 * out.
 */
import type { ReactNode } from 'react';
import { shadeOf } from '#core/contracts/visibleUsage.ts';
import type { Contract } from '#core/records/contract.ts';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';
import { ContractHealthBar } from './ContractHealthBar.tsx';
import { usageMeter } from './usageMeter.ts';

/**
 * Looked up by what shadeOf returns. Blue adds no class, so such a profit keeps the pale ink of
 * its line.
 */
const INKS = { red: 'text-danger-ink', yellow: 'text-warning-ink', green: 'text-success-ink', blue: '' } as const;

interface ContractUsageMeterProps {
  readonly contract: Contract;
  /** Stands at the left of the figures. */
  readonly children?: ReactNode;
}

/** How much of a contract is used: figures, and bars below them. Only owners read of money. */
export function ContractUsageMeter({ contract, children }: ContractUsageMeterProps) {
  const { isAdmin, hides } = usePresentationMode();
  // The rule goes in with the contract, since the bars' titles and colours depend on it too, not
  // just the texts shown here.
  const meter = usageMeter(contract, (kind) => isAdmin && !hides(kind));
  return (
    <>
      <div className="tlm-num mt-0.5 flex h-5 items-center gap-2 whitespace-nowrap text-ink-3">
        {children}
        <span className="flex-1" />
        {meter?.figures.map((text, at) => (
          <span key={text} className={at === 0 ? 'truncate' : ''}>
            {text}
          </span>
        ))}
        {meter?.extra && <span className="hidden @min-[380px]:inline">{meter.extra}</span>}
        {meter?.profit && <span className={INKS[shadeOf(meter.profit)]}>{meter.profit.text}</span>}
      </div>
      {meter && (
        <div className="flex gap-3">
          {meter.bars.map((bar, at) => (
            <ContractHealthBar key={at} {...bar} />
          ))}
        </div>
      )}
    </>
  );
}
