import type { ExpenseMappings } from '#core/records/accounting.ts';

export type MappedKind = keyof ExpenseMappings;

/** The kinds of expenses that have an account in QuickBooks. */
export const MAPPED_KINDS: readonly { readonly kind: MappedKind; readonly label: string; readonly hint: string }[] = [
  {
    kind: 'overhead',
    label: 'Overhead',
    hint: "Pure business cost (subscriptions, office, internal tools). Typical: an Expense account like 'Operating Expenses' or 'General & Administrative'.",
  },
  {
    kind: 'labor',
    label: 'Labor',
    hint: "Payments to workers (employees / contractors / yourself). Typical: 'Payroll Expenses' or 'Subcontractors'.",
  },
  {
    kind: 'resale',
    label: 'Resale',
    hint: "Cost of items you sell to clients at markup. Typical: 'Cost of Goods Sold' or 'Project Materials'.",
  },
  {
    kind: 'pass_through',
    label: 'Pass-through',
    hint: "Cost you bill back 1:1 to a client. Typical: 'Reimbursed Expenses' or a dedicated COGS sub-account.",
  },
  {
    kind: 'owner_draw',
    label: 'Owner draw',
    hint: "Distributions to the owner. Typical: 'Owner's Draws' (an Equity account, NOT an expense).",
  },
];
