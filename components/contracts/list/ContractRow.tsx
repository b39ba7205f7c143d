/*
 * Draws one contract as a single line of cells: type, owner and name, amount, rate, usage and
 * actions. The usage is first summed up from the contract, then reduced to what the viewer may
 * see, and what remains feeds both the bar and the text under it. The amount and rate components
 * decide for themselves what a member gets to read, so the row passes them the contract without
 * checking first.
 */
import type { CSSProperties, ReactNode } from 'react';
import { contractTypeColor } from '#core/contracts/contractTypes.ts';
import { contractUsageSummary } from '#core/contracts/contractUsageSummary.ts';
import { shadeOf, visibleUsage } from '#core/contracts/visibleUsage.ts';
import { lightenColor } from '#core/lib/colors.ts';
import type { Dayjs } from '#core/lib/time.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';
import { ContractActions, type ListedContractProps } from './ContractActions.tsx';
import { ContractAmount } from './ContractAmount.tsx';
import { ContractHealthBar } from './ContractHealthBar.tsx';
import { ContractName } from './ContractName.tsx';
import { ContractRate } from './ContractRate.tsx';
import { ContractTypeBadge } from './ContractTypeBadge.tsx';
import { SignedContract } from './SignedContract.tsx';

/**
 * Both props are optional. `ContractList` passes neither, so its rows begin with the name of the
 * contract.
 */
interface ContractRowProps extends ListedContractProps {
  /** Whose contract it is, where a list holds those of many. */
  readonly owner?: ReactNode;
  /** The day on which its usage was counted, if that wasn't today. */
  readonly countedOn?: Dayjs | undefined;
}

/** A contract in one line, where there is room for one. Its parts stand below those of the row above. */
export function ContractRow({ isEdited, owner, countedOn, ...props }: ContractRowProps) {
  // `props` stays whole because `ContractActions` takes the contract, `inherited` and the handlers
  // from it. What only the row itself uses is taken out in the signature.
  const { contract, inherited = false } = props;
  const { isAdmin, hides } = usePresentationMode();
  const isDark = useSelect('dark', (dark) => dark);
  const summary = contractUsageSummary(contract, undefined, countedOn);
  // The callback is true for every kind when the viewer is no admin, and for an admin only for the
  // kinds that `hides` picks. Without a summary nothing is asked, and the cell reads "No
  // activity".
  const usage = summary && visibleUsage(summary, (kind) => !isAdmin || hides(kind));
  // The outer element is the size container. A container query can't style the container itself,
  // so the row needs this wrapper to adapt to the width it is given.
  return (
    <div className="@container">
      <div
        className={`tlm-row contract-row ${isEdited ? 'is-selected' : ''} ${contract.excluded ? 'opacity-50' : ''}`}
        style={{ '--tint': lightenColor(contractTypeColor(contract.type), 0.96, isDark) } as CSSProperties}
      >
        <span className="is-kind">
          <ContractTypeBadge type={contract.type} />
        </span>
        <div className="is-what">
          {owner}
          <span className="flex min-w-0 items-center gap-1.5 text-14 *:first:font-semibold">
            <ContractName contract={contract} inherited={inherited} />
          </span>
        </div>
        <span className="is-amount text-14 font-semibold">
          <ContractAmount contract={contract} />
        </span>
        <span className="is-rate text-12 text-ink-2">
          <ContractRate contract={contract} tellsAll />
        </span>
        <span className="is-usage text-11 text-ink-3">
          {usage ? (
            <>
              <ContractHealthBar tone={usage.tone} color={usage.color} pct={usage.pct} title={usage.label} />
              {isAdmin && (
                <small
                  className={`mt-0.5 block truncate text-11 italic ${shadeOf(usage) === 'red' ? 'text-danger-ink' : 'text-ink-2'}`}
                >
                  {usage.text}
                </small>
              )}
            </>
          ) : (
            'No activity'
          )}
        </span>
        <span className="is-actions">
          <SignedContract contract={contract} />
          <ContractActions {...props} />
        </span>
      </div>
    </div>
  );
}
