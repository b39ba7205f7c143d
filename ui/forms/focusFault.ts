/** A field at fault that can be seen. */
const FAULT = '[aria-invalid="true"]:not([hidden] *)';

/** Leads to the first field at fault. What is typed next replaces a refused password: nobody mends what they cannot read. */
export function focusFault(within: Element): void {
  const field = within.querySelector<HTMLInputElement>(FAULT);
  field?.focus();
  if (field?.type === 'password') field.select();
}
