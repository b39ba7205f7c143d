import { contractTypeLabel } from '#core/contracts/contractTypes.ts';
import { findMoneyError, NO_AMOUNT, readAmount } from '#core/lib/money.ts';
import type { ContractPeriod, ContractType, Offering } from '#core/records/contract.ts';
import type { OfferingTerms } from '#core/services/offerings.ts';
import { contestedText } from '#ui/forms/contestedText.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';
import { type Correction, correctionOf, type FormPart } from '#ui/forms/formChanges.ts';

/** An offering as its form holds it: texts as typed. What its type has no use for stays until it is saved. */
export interface OfferingForm {
  readonly name: string;
  readonly short_code: string;
  readonly description: string;
  readonly type: ContractType;
  readonly rate: string;
  readonly amount: string;
  readonly period: ContractPeriod | '';
}

type Field = keyof OfferingForm;

const textOf = (value: string | number | null) => String(value ?? '');

export const toOfferingForm = (offering?: Offering): OfferingForm => ({
  name: offering?.name ?? '',
  short_code: offering?.short_code ?? '',
  description: offering?.description ?? '',
  type: offering?.type ?? 'hourly',
  rate: textOf(offering?.rate ?? null),
  amount: textOf(offering?.amount ?? null),
  period: offering?.period ?? '',
});

const hasAmount = (type: ContractType) => type !== 'hourly' && type !== 'at_cost';

export function toOfferingTerms(form: OfferingForm): Pick<OfferingTerms, Field> {
  const { type } = form;
  return {
    name: form.name.trim(),
    short_code: form.short_code.trim() || null,
    description: form.description.trim() || null,
    type,
    rate: type === 'hourly' ? (readAmount(form.rate) ?? null) : null,
    amount: hasAmount(type) ? (readAmount(form.amount) ?? null) : null,
    period: type === 'retainer' ? form.period || 'monthly' : null,
  };
}

/** What would be misread, and what is missing. What an hour costs may have a part of a cent. */
export function findOfferingErrors({ name, type, rate, amount }: OfferingForm): FieldErrors | undefined {
  const errors: FieldErrors = {
    ...(!name.trim() && { name: 'Give it a name so people can find it.' }),
    ...(type === 'hourly' && !((readAmount(rate) ?? 0) >= 0) && { rate: NO_AMOUNT }),
    ...(hasAmount(type) && findMoneyError(amount) && { amount: NO_AMOUNT }),
  };
  return Object.keys(errors).length > 0 ? errors : undefined;
}

/** The form as people see it. */
export const OFFERING_PARTS: readonly FormPart<OfferingForm>[] = [
  { label: 'Name', fields: ['name'] },
  { label: 'Short code', fields: ['short_code'] },
  { label: "How it's priced", fields: ['type'], words: ({ type }) => contractTypeLabel(type) },
  { label: 'Rate per hour', fields: ['rate'] },
  { label: 'Amount', fields: ['amount'] },
  { label: 'Every', fields: ['period'] },
  { label: 'What it is', fields: ['description'] },
];
const PRICE = ['rate', 'amount', 'period'] as const satisfies Field[];

interface OfferingCorrection extends Pick<Correction<OfferingForm>, 'contested'> {
  /** What to send. */
  readonly changes: Partial<OfferingTerms>;
}

/**
 * Lays what was changed in a form over the newest state of its offering. Another type brings its whole price along; else
 * a price that the form doesn't show stays. `tries` may have reached the server though no answer came.
 */
export function correctOffering(
  opened: OfferingForm,
  form: OfferingForm,
  newest: OfferingForm,
  tries: readonly OfferingForm[] = [],
): OfferingCorrection {
  const { changes: mine, contested: theirs } = correctionOf(OFFERING_PARTS, opened, form, newest, tries);
  const isRetyped = [opened, form, ...tries].every(({ type }) => type !== newest.type);
  const contested = new Set(theirs);
  if (isRetyped && PRICE.some((name) => name in mine)) contested.add('type');

  const terms = toOfferingTerms({ ...newest, ...mine });
  const names = new Set([...(Object.keys(mine) as Field[]), ...('type' in mine ? PRICE : [])]);
  return { changes: Object.fromEntries(Array.from(names, (name) => [name, terms[name]])), contested: [...contested] };
}

/** What to say at a field that somebody else has changed as well. */
export function contestedFieldText(newest: OfferingForm, name: Field, writeMoney: (amount: string) => string): string {
  if (name === 'type') return "Somebody has changed how it's priced. Look at the price, then save again.";
  const isPrice = name === 'rate' || name === 'amount';
  return contestedText(isPrice && newest[name] ? writeMoney(newest[name]) : newest[name]);
}
