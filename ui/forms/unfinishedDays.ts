import type { FieldErrors } from './fieldErrors.ts';

/** Days of a form that are half filled in, by the names of their fields. Half a day is no value: it would be taken for none. */
export function unfinishedDays(fields: HTMLElement): FieldErrors {
  const days = [...fields.querySelectorAll<HTMLInputElement>('[type="date"]')];
  return Object.fromEntries(
    days.filter(({ validity }) => !validity.valid).map(({ name }) => [name, 'Enter the whole date.']),
  );
}
