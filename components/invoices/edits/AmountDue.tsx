/** What the client has to pay. */
export function AmountDue() {
  return null;
}
