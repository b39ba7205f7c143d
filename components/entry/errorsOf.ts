import { NO_ANSWER } from '#core/api/noAnswer.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';

/** The reasons for which the server refused a form, or that it gave none. */
export function errorsOf({ errors, message }: Pick<ServiceFailure, 'errors' | 'message'>): FieldErrors {
  return errors ?? { form: message || NO_ANSWER };
}
