/*
 * Maps the fields that a new contract can't do without to one message each, and gives an empty
 * object when nothing is lacking. The type of the contract picks the prices to check, and a
 * commission adds a check of who receives it.
 */
import { readAmount } from '#core/lib/money.ts';
import { type ContractFormValues, priceFields } from '#core/records/contractForm.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';

const PRICES = { rate: 'Enter the hourly rate.', budgeted_hours: 'Enter the hours.', amount: 'Enter the price.' };

/** Without which a new contract would bill nothing, or pay a commission to nobody. */
export function findMissing(form: ContractFormValues): FieldErrors {
  const prices = priceFields[form.type].filter((name) => !isAboveZero(form[name])).map((name) => [name, PRICES[name]]);
  return { ...Object.fromEntries(prices), ...(isAboveZero(form.commission_percent) && missingRecipient(form)) };
}

/**
 * Empty text counts as 0 and unreadable text is NaN, so neither passes. `findErrors` spreads its
 * own messages later, so a typed "abc" ends up with the one about its format.
 */
const isAboveZero = (text: string) => (readAmount(text) ?? 0) > 0;

function missingRecipient(form: ContractFormValues): FieldErrors {
  switch (form.commission_recipient_type) {
    case '':
      return { commission_recipient_type: 'Choose who gets the commission.' };
    case 'company_user':
    case 'client':
      return form.commission_recipient_id ? {} : { commission_recipient_id: 'Choose who gets the commission.' };
    case 'external': {
      // Either of the two is enough, but spaces alone don't count.
      const isNamed = (form.commission_recipient_name + form.commission_recipient_email).trim() !== '';
      return isNamed ? {} : { commission_recipient_name: 'Enter who gets the commission.' };
    }
  }
}
