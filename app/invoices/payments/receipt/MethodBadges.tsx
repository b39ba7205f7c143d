import { PAYMENT_METHODS } from '#core/lib/payments.ts';
import type { PaymentMethod } from '#core/records/invoice.ts';

interface MethodBadgesProps {
  readonly value: PaymentMethod;
  readonly onChange: (method: PaymentMethod) => void;
}

const METHODS = PAYMENT_METHODS.flatMap((method) => Object.entries(method)) as readonly [PaymentMethod, string][];

/** All ways in which money comes in, one of them chosen. */
export function MethodBadges({ value, onChange }: MethodBadgesProps) {
  return (
    <div role="group" aria-label="Payment Type" className="flex flex-wrap gap-1 pt-1">
      {METHODS.map(([method, label]) => (
        <button
          key={method}
          type="button"
          aria-pressed={method === value}
          className={`tlm-badge h-6! cursor-pointer pointer-coarse:h-10! pointer-coarse:px-2.5! ${method === value ? 'badge-primary font-semibold! ring-1 ring-current ring-inset' : 'hover:text-ink'}`}
          onClick={() => onChange(method)}
        >
          {label.toUpperCase()}
        </button>
      ))}
    </div>
  );
}
