/** Sends from the company's Coinbase account, and the workers whom they paid. */
export function CoinbaseReconcilePanel() {
  return null;
}
