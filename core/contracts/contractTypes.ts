/*
 * Holds the wording and colours of contract types in one table and answers questions about a type
 * from it. Each lookup goes through `rowOf`, which finds a row or nothing, and puts a neutral
 * default in place of a missing row. A type that the table lacks thus still gets a label, classes
 * and a colour. The order of the rows is also the order in which choices are listed.
 */
import type { ContractType } from '../records/contract.ts';

interface ContractTypeRow {
  readonly label: string;
  readonly badge: string;
  /** Of which pale grounds are made. */
  readonly color: string;
  /** Ground and border colour of a contract's card. */
  readonly card: string;
  /** The type's pill in the head of a contract. */
  readonly pill: { readonly bg: string; readonly text: string };
  readonly billing: string;
}

/**
 * For `at_cost`, and for types without a row.
 */
const GREY = { bg: 'bg-fill', text: 'text-ink-2' };

/**
 * The `Record` type makes the compiler ask for a row for each `ContractType`. Moving a row also
 * moves its choice in `CONTRACT_TYPE_ORDER`.
 */
export const CONTRACT_TYPES: Readonly<Record<ContractType, ContractTypeRow>> = {
  hourly: {
    label: 'Hourly',
    badge: 'badge-info',
    color: '#7239ea',
    card: 'border-info bg-info-tint',
    // Orange is the one colour here that the theme has no name for.
    pill: { bg: 'bg-[#ffeadb] dark:bg-[#3a2414]', text: 'text-[#9a4300] dark:text-[#ffb27d]' },
    billing: 'Billed at the hourly rate for each logged hour.',
  },
  at_cost: {
    label: 'At Cost',
    badge: 'badge-secondary',
    color: '#848a9e',
    card: 'border-field bg-fill',
    pill: GREY,
    billing: "Billed at each worker's own rate, with no markup.",
  },
  retainer: {
    label: 'Retainer',
    badge: 'badge-success',
    color: '#17784a',
    card: 'border-success bg-success-tint',
    pill: { bg: 'bg-primary-tint', text: 'text-primary-ink' },
    billing: 'A fixed recurring amount that is not tied to the hours logged.',
  },
  milestone: {
    label: 'Milestone',
    badge: 'badge-warning',
    color: '#ffc700',
    card: 'border-warning bg-warning-tint',
    pill: { bg: 'bg-success-tint', text: 'text-success-ink' },
    billing: 'Billed one milestone at a time as each milestone is completed and approved.',
  },
  fixed_price: {
    label: 'Fixed Price',
    badge: 'badge-primary',
    color: '#0069a8',
    card: 'border-primary bg-primary-tint',
    pill: { bg: 'bg-info-tint', text: 'text-info-ink' },
    billing: 'A set amount for the task or project that is not tied to the hours logged.',
  },
};

/** As choices are listed. */
export const CONTRACT_TYPE_ORDER = Object.keys(CONTRACT_TYPES) as readonly ContractType[];

/** Servers may know types that this client doesn't. */
type AnyType = string | null | undefined;

function rowOf(type: AnyType): ContractTypeRow | undefined {
  // `hasOwn` keeps inherited names out: a plain lookup of `constructor` would return a function
  // instead of a row. Null and undefined become '', which is no key of the table.
  return Object.hasOwn(CONTRACT_TYPES, type ?? '') ? CONTRACT_TYPES[type as ContractType] : undefined;
}

export function contractTypeLabel(type: AnyType): string {
  // An unknown type shows its raw name, so `barter` stays `barter`, while null, undefined and ''
  // give `Contract`.
  return rowOf(type)?.label ?? (type || 'Contract');
}

export function contractTypeBadge(type: AnyType): string {
  return rowOf(type)?.badge ?? 'badge-secondary';
}

export function contractTypeCardClass(type: AnyType): string {
  return rowOf(type)?.card ?? 'border-line bg-surface';
}

export function contractTypeColor(type: AnyType): string {
  // A hex value rather than a class; a type without a row borrows the grey of `at_cost`.
  return (rowOf(type) ?? CONTRACT_TYPES.at_cost).color;
}

export function contractTypeHeaderPill(type: AnyType): ContractTypeRow['pill'] & { readonly label: string } {
  // Spreading makes a new object, so the label is added without touching the pill that the table
  // shares.
  return { ...(rowOf(type)?.pill ?? GREY), label: contractTypeLabel(type) };
}

export function contractTypeBillingText(type: AnyType): string {
  return rowOf(type)?.billing ?? '';
}
