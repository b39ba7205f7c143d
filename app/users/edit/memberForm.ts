import { findMoneyError, plainAmount } from '#core/lib/money.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { withoutStandIns } from '#core/records/record.ts';
import type { MemberChanges } from '#core/services/members.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';

/** What the form calls its fields, in their order. */
export const LABELS = {
  name: 'Name',
  email: 'Email',
  user_role: 'Role',
  status: 'Status',
  aliases: 'Aliases',
  default_user_rate: 'Default User Rate',
  default_multiplier: 'Billing Multiplier',
  address: 'Address',
  phone: 'Phone',
  color: 'Color',
  timezone: 'Timezone',
} as const;

type Field = keyof typeof LABELS;

/** A member as the form holds them: an empty text for what isn't known. */
export type MemberForm = Readonly<Record<Field, string>>;

export const ROLES = [
  ['guest_user', 'Guest User'],
  ['user', 'User'],
  ['worker', 'Vendor'],
  ['admin', 'Admin'],
] as const;

export const STATUSES = [
  ['inactive', 'Not Active'],
  ['active', 'Active'],
] as const;

const CHOICES: { readonly [Name in Field]?: readonly (readonly [value: string, label: string])[] } = {
  user_role: ROLES,
  status: STATUSES,
};

const FIELDS = Object.keys(LABELS) as readonly Field[];

export const MEMBER_PARTS: readonly FormPart<MemberForm>[] = FIELDS.map((name) => ({
  label: LABELS[name],
  fields: [name],
  words: (form) => CHOICES[name]?.find(([value]) => value === form[name])?.[1] ?? form[name],
}));

export function toMemberForm(member: CompanyUser): MemberForm {
  const known: Partial<CompanyUser> = withoutStandIns(member);
  return Object.fromEntries(FIELDS.map((name) => [name, String(known[name] ?? '')])) as MemberForm;
}

/** What is wrong with the amounts that were changed; the others stay as they are. */
export function memberErrors(form: MemberForm, opened: MemberForm): Partial<MemberForm> {
  const { default_user_rate: rate, default_multiplier: multiplier } = form;
  return {
    ...(rate !== opened.default_user_rate && findMoneyError(rate) && { default_user_rate: findMoneyError(rate)! }),
    ...(multiplier !== opened.default_multiplier &&
      findMoneyError(multiplier) && { default_multiplier: 'Enter a number like 1.25.' }),
  };
}

/** The changed fields as they are sent. An empty text takes away what was there. */
export const toMemberChanges = (changes: Partial<MemberForm>): MemberChanges =>
  Object.fromEntries(
    Object.entries(changes).map(([name, text]) => [
      name,
      name === 'default_user_rate' || name === 'default_multiplier' ? (plainAmount(text) ?? text) : text,
    ]),
  );
