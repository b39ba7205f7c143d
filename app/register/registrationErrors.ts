import type { FieldErrors } from '#ui/forms/fieldErrors.ts';

export interface Registration {
  readonly name: string;
  readonly company: string;
  readonly email: string;
  readonly password: string;
  readonly confirm_password: string;
}

type Check = readonly [field: keyof Registration, fails: (sent: Registration) => boolean, message: string];

/** Of each field the first that fails counts. */
const CHECKS: readonly Check[] = [
  ['name', ({ name }) => !name.trim(), 'Name is required.'],
  ['company', ({ company }) => !company.trim(), 'Company name is required.'],
  ['email', ({ email }) => !email.trim(), 'Email is required.'],
  ['email', ({ email }) => !/\S@\S+\.\S/.test(email), 'Incorrect e-mail!'],
  ['password', ({ password }) => !password, 'Password is required.'],
  ['password', ({ password }) => password.length < 6, 'Password must be at least 6 characters.'],
  ['confirm_password', (sent) => !sent.confirm_password, 'Please confirm your password.'],
  ['confirm_password', (sent) => sent.confirm_password !== sent.password, 'Passwords do not match.'],
];

/** What is wrong with a registration; none when it can be sent. */
export function registrationErrors(sent: Registration): FieldErrors | undefined {
  const failed = CHECKS.filter(([, fails]) => fails(sent)).toReversed(); // the first of a field is written last
  return failed.length > 0 ? Object.fromEntries(failed.map(([field, , message]) => [field, message])) : undefined;
}
