/** Which QuickBooks account each kind of expense belongs to. */
export function ExpenseKindMappings() {
  return null;
}
