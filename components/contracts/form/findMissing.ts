import { readAmount } from '#core/lib/money.ts';
import type { ContractType } from '#core/records/contract.ts';
import type { ContractFormValues } from '#core/records/contractForm.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';

const RATE = { rate: 'Enter the hourly rate.' };
const SUM = { amount: 'Enter the price.' };

/** What makes the price of each type, with what its field says while it is empty. Work at cost has none. */
const PRICES: Readonly<Record<ContractType, Partial<Record<keyof ContractFormValues, string>>>> = {
  hourly: RATE,
  at_cost: {},
  retainer: { ...RATE, budgeted_hours: 'Enter the hours.' },
  milestone: SUM,
  fixed_price: SUM,
};

/** Without which a new contract would bill nothing, or pay a commission to nobody. */
export function findMissing(form: ContractFormValues): FieldErrors {
  const isMissing = ([name]: readonly [string, string]) => !isAboveZero(String(form[name as keyof ContractFormValues]));
  const prices = Object.entries(PRICES[form.type]).filter(isMissing);
  return { ...Object.fromEntries(prices), ...(isAboveZero(form.commission_percent) && missingRecipient(form)) };
}

const isAboveZero = (text: string) => (readAmount(text) ?? 0) > 0;

function missingRecipient(form: ContractFormValues): FieldErrors {
  switch (form.commission_recipient_type) {
    case '':
      return { commission_recipient_type: 'Choose who gets the commission.' };
    case 'company_user':
    case 'client':
      return form.commission_recipient_id ? {} : { commission_recipient_id: 'Choose who gets the commission.' };
    case 'external': {
      const isNamed = (form.commission_recipient_name + form.commission_recipient_email).trim() !== '';
      return isNamed ? {} : { commission_recipient_name: 'Enter who gets the commission.' };
    }
  }
}
