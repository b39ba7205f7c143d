import { createContext } from 'react';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import type { ServiceFailure } from '#core/records/result.ts';

/**
 * What is wrong with a form, by the names of its fields; of several messages the first is shown. What concerns none of
 * the fields stands above the button.
 */
export type FieldErrors = Readonly<Record<string, string | readonly string[] | undefined>>;

export const FieldErrorsContext = createContext<FieldErrors>({});

/** The reasons for which the server refused a form, or that it gave none. */
export function errorsOf({ errors, message }: Pick<ServiceFailure, 'errors' | 'message'>): FieldErrors {
  return errors ?? { form: message || NO_ANSWER };
}

export function firstMessage(messages: FieldErrors[string]): string | undefined {
  return typeof messages === 'string' ? messages : messages?.[0];
}
