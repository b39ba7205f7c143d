/** How long people wait for a server that doesn't answer. */
const PATIENCE_MS = 10_000;

const senders = new Set<() => Promise<unknown>>();

/** Registers a function that sends texts without asking the person. Returns the end of it. */
export function registerSender(send: () => Promise<unknown>): () => void {
  senders.add(send);
  return () => void senders.delete(send);
}

/** Tries to send what waits on this machine. What is left of `unsentTexts` when it resolves could not be sent. */
export async function sendUnsentTexts(): Promise<void> {
  const sent = Promise.allSettled([...senders].map((send) => send()));
  await Promise.race([sent, new Promise((resolve) => setTimeout(resolve, PATIENCE_MS))]);
}
