/** The fee that a payment service takes, with the fields that set it. */
export function ServiceFeeLine() {
  return null;
}
