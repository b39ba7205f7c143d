import { useEffect } from 'react';
import { useSearchParams } from 'react-router';

const STORED_AS = 'referral_code';

/** Who sent this visitor: the `ref` of the address, which is remembered for a later visit without one. */
export function useReferralCode(): string | null {
  const code = useSearchParams()[0].get('ref') || null;
  useEffect(() => {
    try {
      if (code) localStorage.setItem(STORED_AS, code);
    } catch {
      // Storage is full: the code counts for this visit alone.
    }
  }, [code]);
  return code ?? localStorage.getItem(STORED_AS);
}
