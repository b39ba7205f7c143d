/** What owners know of the invoice's client. */
export function ClientBlock() {
  return null;
}
