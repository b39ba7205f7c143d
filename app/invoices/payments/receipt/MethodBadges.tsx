/*
 * Offers the payment methods as a group of buttons, marks the one equal to `value` and keeps no
 * choice of its own.
 */
import { PAYMENT_METHODS } from '#core/lib/payments.ts';
import type { PaymentMethod } from '#core/records/invoice.ts';
import { BadgeButton } from '#ui/forms/BadgeButton.tsx';

interface MethodBadgesProps {
  readonly value: PaymentMethod;
  readonly onChange: (method: PaymentMethod) => void;
}

/**
 * Each entry maps methods to labels; flattening gives pairs in the same order. The cast is needed
 * because `Object.entries` types its keys as plain strings.
 */
const METHODS = PAYMENT_METHODS.flatMap((method) => Object.entries(method)) as readonly [PaymentMethod, string][];

/** All ways in which money comes in, one of them chosen. */
export function MethodBadges({ value, onChange }: MethodBadgesProps) {
  return (
    <div role="group" aria-label="Payment Type" className="flex flex-wrap gap-1 pt-1">
      {METHODS.map(([method, label]) => (
        <BadgeButton key={method} isChosen={method === value} onClick={() => onChange(method)}>
          {label.toUpperCase()}
        </BadgeButton>
      ))}
    </div>
  );
}
