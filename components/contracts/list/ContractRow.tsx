import { Paperclip } from 'lucide-react';
import type { CSSProperties } from 'react';
import { contractTypeColor } from '#core/contracts/contractTypes.ts';
import { contractUsageSummary } from '#core/contracts/contractUsageSummary.ts';
import { shadeOf, visibleUsage } from '#core/contracts/visibleUsage.ts';
import { lightenColor } from '#core/lib/colors.ts';
import { safeLink } from '#core/lib/links.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';
import { ContractActions, type ListedContractProps } from './ContractActions.tsx';
import { ContractHealthBar } from './ContractHealthBar.tsx';
import { ContractMarks } from './ContractMarks.tsx';
import { ContractTerms } from './ContractTerms.tsx';

/** A contract in one line. */
export function ContractRow({ isEdited, ...props }: ListedContractProps) {
  const { contract, inherited = false } = props;
  const { isAdmin, hides } = usePresentationMode();
  const isDark = useSelect('dark', (dark) => dark);
  const summary = contractUsageSummary(contract);
  const usage = summary && visibleUsage(summary, (kind) => !isAdmin || hides(kind));
  const attachment = safeLink(contract.attachment_url);
  return (
    <li
      className={`tlm-row min-h-11 flex-wrap ${isEdited ? 'is-selected' : ''} ${contract.excluded ? 'opacity-50' : ''}`}
      style={{ '--tint': lightenColor(contractTypeColor(contract.type), 0.96, isDark) } as CSSProperties}
    >
      <span className="flex min-w-0 flex-1 basis-80 items-center gap-2 text-13">
        <ContractMarks contract={contract} inherited={inherited} />
        <span className="ml-auto flex gap-4 text-12 text-ink-2">
          <ContractTerms contract={contract} tellsAll />
        </span>
      </span>
      <span className="min-w-0 flex-1 basis-50 text-11 text-ink-3">
        {usage ? (
          <>
            <ContractHealthBar tone={usage.tone} color={usage.color} pct={usage.pct} title={usage.label} />
            {isAdmin && (
              <small className={`mt-0.5 block truncate italic ${shadeOf(usage) === 'red' ? 'text-danger-ink' : ''}`}>
                {usage.text}
              </small>
            )}
          </>
        ) : (
          'No activity'
        )}
      </span>
      <span className="ml-auto flex items-center">
        {attachment && (
          <a
            href={attachment}
            target="_blank"
            rel="noopener noreferrer"
            className="tlm-btn btn-ghost btn-icon btn-sm text-ink-3"
            title={contract.attachment_label || 'Signed contract'}
            aria-label={rowLabel(contract.attachment_label || 'Signed contract', contract.name)}
            onClick={(event) => event.stopPropagation()}
          >
            <Paperclip className="tlm-i tlm-i-14" />
          </a>
        )}
        <ContractActions {...props} />
      </span>
    </li>
  );
}
