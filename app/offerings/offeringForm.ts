import { findMoneyError, NO_AMOUNT, readAmount } from '#core/lib/money.ts';
import type { ContractPeriod, ContractType, Offering } from '#core/records/contract.ts';
import type { OfferingTerms } from '#core/services/offerings.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';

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

interface Correction {
  /** What to send. */
  readonly changes: Partial<OfferingTerms>;
  /** What somebody else has changed as well since the form was opened. */
  readonly contested: readonly Field[];
}

const FIELDS = Object.keys(toOfferingForm()) as readonly Field[];
const PRICE: readonly Field[] = ['rate', 'amount', 'period'];

/**
 * Lays what was changed in a form over the newest state of its offering. Another type brings its whole price along; else
 * a price that the form doesn't show stays. `sent` may have reached the server though no answer came.
 */
export function correctOffering(
  opened: OfferingForm,
  form: OfferingForm,
  newest: OfferingForm,
  sent: OfferingForm = opened,
): Correction {
  const mine = FIELDS.filter((name) => form[name] !== opened[name]);
  const theirs = FIELDS.filter((name) => ![opened, sent, form].some((own) => own[name] === newest[name]));
  const isPriced = mine.some((name) => PRICE.includes(name));
  const contested = theirs.filter((name) => mine.includes(name) || (name === 'type' && isPriced));

  const terms = toOfferingTerms({ ...newest, ...Object.fromEntries(mine.map((name) => [name, form[name]])) });
  const names = mine.includes('type') ? [...new Set([...mine, ...PRICE])] : mine;
  return { changes: Object.fromEntries(names.map((name) => [name, terms[name]])), contested };
}
