/*
 * Holds the words for the stages, sources and phone types of leads, and tells which statuses end
 * contact with one. The values are tied to the record types: the compiler refuses one that those
 * do not have, but does not notice when a list lacks one.
 */
import type { Lead, LeadSource, LeadStage, LeadStatus } from '../records/lead.ts';

/**
 * `Value` is one set of values, so a stage cannot stand among the phone types.
 */
interface Described<Value> {
  readonly value: Value;
  readonly label: string;
  readonly hint: string;
}

/** In the board's order. */
export const LEAD_STAGES: readonly Described<LeadStage>[] = [
  { value: 'prospect', label: 'Prospect', hint: 'You sourced them' },
  { value: 'lead', label: 'Lead', hint: 'They engaged' },
  { value: 'connected', label: 'Connected', hint: 'You have spoken' },
  { value: 'qualified', label: 'Qualified', hint: 'Worth pursuing' },
];

/** How a lead came. */
export const LEAD_SOURCES: readonly { readonly value: LeadSource; readonly label: string }[] = [
  { value: 'form', label: 'Form submission' },
  { value: 'list', label: 'Imported list' },
  { value: 'referral', label: 'Referral' },
  { value: 'manual', label: 'Added manually' },
];

/**
 * `NonNullable` leaves out the empty type, so a lead without one matches no entry.
 */
export const PHONE_TYPES: readonly Described<NonNullable<Lead['phone_type']>>[] = [
  { value: 'cell', label: 'Cell', hint: 'Reaches them directly.' },
  { value: 'work', label: 'Work', hint: 'Direct line at their job.' },
  { value: 'office', label: 'Office', hint: 'A secretary answers. Ask to be put through.' },
];

/** Leads that nobody contacts any more. */
export const isRemovedStatus = (status: LeadStatus): boolean => status === 'unqualified' || status === 'do_not_contact';
