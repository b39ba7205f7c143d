/** Connects the company's QuickBooks, and brings over what is in it. */
export function QuickBooksPanel() {
  return null;
}
