import { useEffect } from 'react';
import { useSearchParams } from 'react-router';
import { readStored, writeStored } from '#core/lib/storage.ts';

const STORED_AS = 'referral_code';

/** Who sent this visitor: the `ref` of the address, which is remembered for a later visit without one. */
export function useReferralCode(): string | null {
  const code = useSearchParams()[0].get('ref') || null;
  useEffect(() => {
    if (code) writeStored(STORED_AS, code);
  }, [code]);
  return code ?? readStored(STORED_AS);
}
