import { useEffect } from 'react';
import { readStored, writeStored } from '#core/lib/storage.ts';
import type { CompanyFeature } from '#core/records/company.ts';
import { START_STATE } from '#core/store/state.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

const KEY = 'offeredFeatures';

/** What the company has switched on; until that is loaded, what it had at the last visit, or the navigation would jump. */
export function useOfferedFeatures(): readonly CompanyFeature[] {
  const { allowedFeatures } = useAppContext().state;
  const isKnown = allowedFeatures !== START_STATE.allowedFeatures;
  useEffect(() => {
    if (isKnown) writeStored(KEY, allowedFeatures.join(' '));
  }, [isKnown, allowedFeatures]);
  return isKnown ? allowedFeatures : ((readStored(KEY)?.split(' ') ?? []) as CompanyFeature[]);
}
