import type { ServiceFailure } from '#core/records/result.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';
import { NO_ANSWER } from '#ui/toasts/toastFailure.ts';

/** The reasons for which the server refused a form, or that it gave none. */
export function errorsOf({ errors, message }: Pick<ServiceFailure, 'errors' | 'message'>): FieldErrors {
  return errors ?? { form: message || NO_ANSWER };
}
