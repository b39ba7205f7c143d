/*
 * Draws a select each for client, year and status. It keeps no state: values come from filters,
 * and a choice is reported as a change of one key, such as { year: '2026' }, for the caller to
 * merge.
 */
import type { ClientPayment } from '#core/records/invoice.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { PAYMENT_STATUSES, type PaymentFilters } from './listPayments.ts';

interface PaymentFilterBarProps {
  readonly filters: PaymentFilters;
  readonly onChange: (changes: Partial<PaymentFilters>) => void;
  /**
   * Payments without a client have no entry of their own and appear under all clients.
   */
  readonly clients: readonly NonNullable<ClientPayment['client']>[];
  readonly years: readonly string[];
}

/** Narrows the payments of clients down. */
export function PaymentFilterBar({ filters, onChange, clients, years }: PaymentFilterBarProps) {
  // Each name is also a key of PaymentFilters, so one loop can read filters[name] and build the
  // change. The const assertion keeps the names literal, which that lookup needs to type-check.
  const choices = [
    { name: 'client', label: 'Client', all: 'All Clients', options: clients.map(({ id, name }) => [id, name]) },
    { name: 'year', label: 'Year', all: 'All Years', options: years.map((year) => [year, year]) },
    {
      name: 'status',
      label: 'Status',
      all: 'All Statuses',
      options: Object.entries(PAYMENT_STATUSES).map(([status, { label }]) => [status, label]),
    },
  ] as const;
  return choices.map(({ name, label, all, options }) => (
    <SelectInput
      key={name}
      size="sm"
      aria-label={label}
      className="w-42 max-md:w-auto max-md:flex-[1_1_28%] max-md:pl-2.5"
      value={filters[name]}
      onChange={({ target }) => onChange({ [name]: target.value })}
    >
      <option value="">{all}</option>
      {options.map(([value, text]) => (
        <option key={value} value={value}>
          {text}
        </option>
      ))}
    </SelectInput>
  ));
}
