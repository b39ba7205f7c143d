/*
 * Turns the outcomes of taking parts back into messages, one for each sort of outcome that occurs,
 * naming its invoices together. "refused" is the exception in manner: it is an error that doesn't
 * close by itself, as the person has to act.
 */
import { listed } from '#core/lib/listed.ts';
import { toastError, toastNotification } from '#ui/toasts/toasts.ts';
import type { Outcome } from './deletePart.ts';

const TITLES = {
  gone: 'Payment not saved',
  later: 'Payment not saved',
  elsewhere: 'Payment not saved',
  kept: 'Payment saved',
} as const;

/** Tells the person what became of the parts of a payment that was not saved. */
export function toastTakenBack(outcomes: readonly Outcome[]): void {
  for (const is of ['gone', 'later', 'elsewhere', 'kept', 'refused'] as const) {
    // The set names an invoice once even if two of its parts ended alike: outcomes for 12, 12 and
    // 15 give "invoices" with two numbers.
    const numbers = new Set(outcomes.filter((outcome) => outcome.is === is).map(({ number }) => `${number}`));
    if (numbers.size === 0) continue;
    const invoices = `${numbers.size === 1 ? 'invoice' : 'invoices'} ${listed([...numbers])}`;
    if (is === 'refused') {
      toastError(`What you applied to ${invoices} couldn't be taken back. Delete it there.`, { autoClose: false });
    } else toastNotification(TITLES[is], TEXTS[is](invoices));
  }
}

/**
 * Has no "refused", like `TITLES`, because that case is handled before either is read.
 */
const TEXTS = {
  gone: (invoices: string) => `What you applied to ${invoices} was taken back.`,
  later: (invoices: string) => `What you applied to ${invoices} is taken back once the server can be reached.`,
  elsewhere: (invoices: string) => `What you applied to ${invoices} is taken back once you are in that company again.`,
  kept: (invoices: string) => `It had arrived after all: what you applied to ${invoices} stays.`,
};
