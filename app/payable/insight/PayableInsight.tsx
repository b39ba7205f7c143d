/** What each worker was paid in the last months, and what is still owed. */
export function PayableInsight() {
  return null;
}
