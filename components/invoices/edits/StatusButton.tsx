import { ChevronDown } from 'lucide-react';
import { ALL_INVOICE_STATUSES } from '#core/lib/payments.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';
import { MenuButton } from '#ui/overlay/MenuButton.tsx';
import { STATUSES, statusLook } from './statuses.ts';

interface StatusButtonProps {
  readonly status: InvoiceStatus;
  /** The invoice, where many have such a button. */
  readonly subject?: string;
  readonly className?: string;
  /** The menu's entries look like the badges. */
  readonly isColoured?: boolean;
  readonly onPick: (status: InvoiceStatus) => void;
}

/** How far an invoice has got, as a badge that opens the choice of all statuses. */
export function StatusButton({ status, subject, className = '', isColoured = false, onPick }: StatusButtonProps) {
  const { label, look } = statusLook(status);
  return (
    <MenuButton
      Icon={ChevronDown}
      label="Status"
      subject={subject}
      text={label}
      className={`tlm-badge tlm-target ${look} ${className}`}
      placement="bottom-start"
      entries={ALL_INVOICE_STATUSES.map((one) => ({
        label: STATUSES[one].label,
        className: isColoured ? `tlm-badge ${STATUSES[one].look}` : undefined,
        isCurrent: one === status,
        onPick: () => onPick(one),
      }))}
    />
  );
}
