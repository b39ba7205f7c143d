/*
 * Shows up to three badges next to a line: the status of its task, a fixed price and its contract.
 * Each one is left out when there is nothing to tell. The caller decides whether the contract is
 * mentioned at all.
 */
import { contractTypeBillingText } from '#core/contracts/contractTypes.ts';
import { tintOf } from '#core/lib/colors.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { InvoiceMoney } from './InvoiceMoney.tsx';

interface LineBadgesProps {
  readonly line: InvoiceLine;
  /** Tells of its contract, too. */
  readonly hasContract: boolean;
}

/** What owners want to know of the work behind a line. */
export function LineBadges({ line: { task, contract_type, contract_name }, hasContract }: LineBadgesProps) {
  // A line without a task, or with a status that is not in the list, finds nothing and gets no
  // badge.
  const status = useSelect('statusLists', (rows) => rows.find(({ value }) => value === task?.status));
  const contract = hasContract && contractWords(contract_type, contract_name);
  return (
    <>
      {status && (
        <span className="tlm-badge" style={tintOf(status.color, false)}>
          {status.title}
        </span>
      )}
      {Boolean(task?.fixed_price) && (
        <span className="tlm-badge">
          Fixed <InvoiceMoney amount={task!.fixed_price} format="localShort" />
        </span>
      )}
      {contract && (
        <HoverTooltip
          text={[contract_name, contractTypeBillingText(contract_type)].filter(Boolean).join('\n')}
          className="tlm-badge"
        >
          <span className="truncate">{contract}</span>
        </HoverTooltip>
      )}
    </>
  );
}

/** Of contracts that are billed by the hour, only a name tells something. */
function contractWords(type: InvoiceLine['contract_type'], name: string | null): string {
  // A retainer named "Care" gives "Retainer · Care", and an hourly contract of that name just
  // "Care". An hourly one without a name gives an empty text, and so no badge.
  const kind = type === 'at_cost' ? 'At-cost' : type === 'retainer' ? 'Retainer' : '';
  // Other types, and lines without a contract type, end here.
  if (!kind && type !== 'hourly') return '';
  return [kind, name].filter(Boolean).join(' · ');
}
