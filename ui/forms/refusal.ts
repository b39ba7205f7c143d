import type { ServiceFailure } from '#core/records/result.ts';
import { type FieldErrors, firstMessage } from './fieldErrors.ts';

/** Why something was not done: a failed answer, or what the form itself found. */
export interface Refusal extends Pick<
  ServiceFailure,
  'status' | 'message' | 'signedOut' | 'isOwnChoice' | 'authExpired' | 'presentValue'
> {
  readonly errors?: FieldErrors;
}

/** What to say of a refusal beside what stands at the fields: what concerns none of them, else the message. */
export function noticeOf(
  { message, errors = {}, signedOut, isOwnChoice }: Refusal,
  fields: readonly string[],
  failureText: string,
) {
  if (signedOut || isOwnChoice) return undefined;
  const texts = Object.entries(errors).map(([name, messages]) => ({ name, text: firstMessage(messages) }));
  const told = texts.filter(({ name, text }) => text && fields.includes(name));
  const untold = texts.find(({ name, text }) => text && !fields.includes(name));
  const isTold = told.some(({ text }) => text === message);
  return untold?.text ?? (isTold ? undefined : message || (told.length > 0 ? undefined : failureText));
}
