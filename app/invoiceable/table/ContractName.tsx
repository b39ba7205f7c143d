import { ChevronRight } from 'lucide-react';
import { contractTypeBillingText, contractTypeHeaderPill } from '#core/contracts/contractTypes.ts';
import { counted } from '#core/lib/counted.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { type ContractRow, isFullyInvoiced } from './invoiceableRow.ts';

interface ContractNameProps extends Omit<ContractRow, 'id'> {
  readonly onToggle: () => void;
}

/** Names a contract above its timers, and opens them. */
export function ContractName({ group, isOpen, onToggle }: ContractNameProps) {
  const pill = contractTypeHeaderPill(group.type);
  const isDone = isFullyInvoiced(group);
  const waiting = group.timers.filter((timer) => !timer.invoice_id).length;
  return (
    <span className="flex flex-col items-start gap-1">
      <span className="flex max-w-full items-baseline gap-2">
        <button
          type="button"
          className="tlm-target flex h-5 flex-none items-center self-start text-ink-3"
          aria-expanded={isOpen}
          aria-label={`Timers of ${group.name}`}
          onClick={onToggle}
        >
          <ChevronRight className={`tlm-i tlm-i-14 ${isOpen ? 'rotate-90' : ''}`} />
        </button>
        <HoverTooltip text={contractTypeBillingText(group.type)} className="inline-flex flex-none">
          <span className={`tlm-badge ${pill.bg} ${pill.text}`}>{pill.label}</span>
        </HoverTooltip>
        <strong className={`min-w-0 text-13 font-semibold ${isDone ? 'text-ink-3' : ''}`}>{group.name}</strong>
      </span>
      {group.invoiced_invoice_id && (
        <span
          className={`tlm-badge h-auto py-0.5 whitespace-normal md:ml-5.5 ${isDone ? 'badge-success' : 'badge-warning'}`}
        >
          {isDone
            ? `Invoiced (${group.invoiced_invoice_id})`
            : `Amount invoiced (${group.invoiced_invoice_id}) — ${counted(waiting, 'uninvoiced timer')}`}
        </span>
      )}
    </span>
  );
}
