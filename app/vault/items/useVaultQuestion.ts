import { useEffect, useRef } from 'react';

/**
 * For a question about something of the vault: give it what takes the question back, and none outlives the part of the page
 * that asked, which a lock takes away.
 */
export function useVaultQuestion(): (withdraw: () => void) => void {
  const latest = useRef(() => {});
  useEffect(() => () => queueMicrotask(latest.current), []); // React is still drawing
  return (withdraw) => void (latest.current = withdraw);
}
