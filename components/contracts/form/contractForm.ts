import { NO_ADDRESS, typedWebAddress } from '#core/lib/linkAddress.ts';
import { findMoneyError, NO_AMOUNT, plainAmount, readAmount, roundToCents } from '#core/lib/money.ts';
import type { Contract } from '#core/records/contract.ts';
import type { ContractFormValues } from '#core/records/contractForm.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';
import { findMissing } from './findMissing.ts';

/** What the form of a new contract begins with. */
export const emptyContractForm: ContractFormValues = {
  name: '',
  type: 'hourly',
  amount: '',
  rate: '',
  markup_percent: '',
  markup_amount: '',
  budgeted_hours: '',
  budgeted_amount: '',
  weekly_hours_limit: '',
  start_date: '',
  end_date: '',
  notes: '',
  attachment_url: '',
  attachment_label: '',
  is_default: true,
  rate_effective_date: '',
  period: 'monthly',
  target_margin_pct: '',
  commission_percent: '',
  commission_recipient_type: '',
  commission_recipient_id: '',
  commission_recipient_email: '',
  commission_recipient_name: '',
};

/** What the form of a stored contract begins with. A day on which a new rate begins is not asked for again. */
export function contractToFormValues(contract: Contract): ContractFormValues {
  return {
    name: contract.name ?? '',
    type: contract.type,
    amount: textOf(contract.amount),
    rate: textOf(contract.rate),
    markup_percent: textOf(contract.markup_percent),
    markup_amount: textOf(contract.markup_amount),
    budgeted_hours: textOf(contract.budgeted_hours),
    budgeted_amount: textOf(contract.budgeted_amount),
    weekly_hours_limit: textOf(contract.weekly_hours_limit),
    start_date: textOf(contract.start_date),
    end_date: textOf(contract.end_date),
    notes: textOf(contract.notes),
    attachment_url: textOf(contract.attachment_url),
    attachment_label: textOf(contract.attachment_label),
    is_default: Boolean(contract.is_default),
    rate_effective_date: '',
    period: contract.period || 'monthly',
    target_margin_pct: String(contract.target_margin_pct ?? ''), // a margin of 0 is a target, too
    commission_percent: textOf(contract.commission_percent),
    commission_recipient_type: contract.commission_recipient_type || '',
    commission_recipient_id: textOf(contract.commission_recipient_id),
    commission_recipient_email: textOf(contract.commission_recipient_email),
    commission_recipient_name: textOf(contract.commission_recipient_name),
  };
}

const textOf = (value: number | string | null) => String(value || '');

type FieldName = keyof ContractFormValues;

/** What the person changes, with what follows from it. `original` is the form of a stored contract. */
export function changeForm(
  form: ContractFormValues,
  changes: Partial<ContractFormValues>,
  original?: ContractFormValues,
): ContractFormValues {
  const next = { ...form, ...changes };
  if (changes.type) return { ...next, ...withoutWords(next) };
  if (changes.markup_percent) return { ...next, markup_amount: '' }; // one of the two
  if (changes.markup_amount) return { ...next, markup_percent: '' };
  if ('commission_recipient_type' in changes) {
    return { ...next, commission_recipient_id: '', commission_recipient_email: '', commission_recipient_name: '' };
  }
  const isOfFee = 'rate' in changes || 'budgeted_hours' in changes;
  if (next.type !== 'retainer' || !isOfFee) return next;
  // Who puts the rate back gets the agreed fee back, which may be another one.
  const isPutBack = original && feeTerms(next) === feeTerms(original);
  return { ...next, amount: isPutBack ? original.amount : retainerFee(next) };
}

/** What the fee of a retainer follows from. */
const feeTerms = ({ type, rate, budgeted_hours }: ContractFormValues) => `${type} ${rate} ${budgeted_hours}`;

/** Texts that are no numbers go with the fields that the new type doesn't have: nobody could correct them. */
function withoutWords(form: ContractFormValues): Partial<ContractFormValues> {
  return Object.fromEntries(NUMBER_NAMES.filter((name) => NUMBERS[name](form[name])).map((name) => [name, '']));
}

/** What a retainer costs each period; empty as long as its rate or its hours are missing. */
export function retainerFee({ rate, budgeted_hours }: ContractFormValues): string {
  const fee = valueOf(rate) * valueOf(budgeted_hours);
  return fee > 0 ? roundToCents(fee).toFixed(2) : '';
}

/** Whether something was typed or chosen. `original` is the stored contract's form; a new one has none. */
export function isFormChanged(form: ContractFormValues, original = emptyContractForm): boolean {
  return Object.keys(emptyContractForm).some((name) => !isSameText(form, original, name as FieldName));
}

/** Whether the price of work under way changes, or whether hours, weeks or months are charged: that can wait for a day. */
export function isRateChanged(form: ContractFormValues, original: ContractFormValues): boolean {
  const isOther = (name: FieldName) => !isSameText(form, original, name);
  const isChanged =
    (['type', 'rate', 'amount'] as const).some(isOther) || (form.type === 'retainer' && isOther('period'));
  return isChanged && isOngoing(form) && isOngoing(original);
}

/** Whether the form asks from when on its price holds. What is `planned` can be replaced by the price of today. */
export const asksForDay = (form: ContractFormValues, original: ContractFormValues, planned: readonly object[]) =>
  isRateChanged(form, original) || (planned.length > 0 && isOngoing(form));

const isOngoing = ({ type }: ContractFormValues) => type === 'hourly' || type === 'retainer';

const isSameText = (one: ContractFormValues, other: ContractFormValues, name: FieldName) =>
  String(one[name] ?? '') === String(other[name] ?? '');

/** What an hour costs may have a part of a cent. */
const findRateError = (text: string) => (valueOf(text) >= 0 ? undefined : NO_AMOUNT);
const findNumberError = (text: string) =>
  valueOf(text) >= 0 && !text.includes('$') ? undefined : 'Enter a number like 12.5.';

const NUMBERS = {
  amount: findMoneyError,
  rate: findRateError,
  markup_percent: findNumberError,
  markup_amount: findRateError,
  budgeted_hours: findNumberError,
  budgeted_amount: findMoneyError,
  target_margin_pct: findNumberError,
  commission_percent: findNumberError,
} as const satisfies Partial<Record<FieldName, (text: string) => string | undefined>>;

const NUMBER_NAMES = Object.keys(NUMBERS) as (keyof typeof NUMBERS)[];

/** What would be misread or is no address, and what a new contract lacks. `original` is the form of a stored one. */
export function findErrors(form: ContractFormValues, original?: ContractFormValues): FieldErrors {
  const before = original ?? emptyContractForm;
  const wrong = NUMBER_NAMES.filter((name) => form[name] !== before[name] && NUMBERS[name](form[name]));
  const { attachment_url: address } = form;
  const hasOtherAddress = address.trim() !== '' && address !== before.attachment_url;
  return {
    ...(!original && findMissing(form)),
    ...Object.fromEntries(wrong.map((name) => [name, NUMBERS[name](form[name])])),
    ...(hasOtherAddress && !typedWebAddress(address) && { attachment_url: NO_ADDRESS }),
  };
}

/** The number that was typed; 0 for none, NaN for any other text. */
export const valueOf = (text: string) => readAmount(text) ?? 0;

/** What was typed, as `contractToFormValues` gives it once it is stored. */
export function asStored(typed: Partial<ContractFormValues>): Partial<ContractFormValues> {
  const storedText = (name: string, text: string) => {
    if (name === 'attachment_url') return typedWebAddress(text) ?? text.trim();
    const number = Object.hasOwn(NUMBERS, name) ? readAmount(text) : NaN;
    if (Number.isNaN(number)) return text.trim();
    return name === 'target_margin_pct' ? String(number ?? '') : String(number || '');
  };
  return Object.fromEntries(
    Object.entries(typed).map(([name, value]) => [name, typeof value === 'string' ? storedText(name, value) : value]),
  );
}

/** The form as it is sent. */
export function toSentForm(form: ContractFormValues, original?: ContractFormValues): ContractFormValues {
  const { attachment_url: address } = form;
  const numbers = Object.fromEntries(NUMBER_NAMES.map((name) => [name, plainAmount(form[name]) ?? form[name]]));
  // Only a budget at cost can be for the whole work: a retainer would be due once.
  const isSwitched = form.type !== original?.type && isOngoing(form) && form.period === 'fixed';
  const period = isSwitched ? 'monthly' : form.period;
  const sent = { ...form, ...numbers, period, attachment_url: typedWebAddress(address) ?? address };
  // It may have become a retainer after its rate was typed, or a colleague may have changed the rate meanwhile.
  const hasNewFee = sent.type === 'retainer' && (!original || feeTerms(sent) !== feeTerms(original));
  return hasNewFee ? { ...sent, amount: retainerFee(sent) } : sent;
}
