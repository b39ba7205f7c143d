import { useEffect, useState } from 'react';

/**
 * Whether a value changes again and again, with less than so long between: what follows it is done at once after the first
 * change, and for the others when they have ended.
 */
export function useIsInBurst(value: string, ms: number): boolean {
  const [now, setNow] = useState({ value, isRecent: false, isBurst: false });
  if (now.value !== value) setNow({ value, isRecent: true, isBurst: now.isRecent });
  useEffect(() => {
    if (!now.isRecent) return;
    const timer = setTimeout(() => setNow({ value, isRecent: false, isBurst: false }), ms);
    return () => clearTimeout(timer);
  }, [now, value, ms]);
  return now.isBurst;
}
