import { useEffect, useEffectEvent } from 'react';
import { loadCompanySettings, onSettingsChangedElsewhere } from '#core/company/changeCompanySettings.ts';
import { isPageHeld } from '#core/navigation/leavePage.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';

/** Follows what owners decide for the company, such as its features: no event tells of it. */
export function useNewestSettings(store: AppStore): void {
  const load = () => {
    // A page whose feature was switched off goes, with what is typed on it.
    if (store.now().userData && !isPageHeld()) void loadCompanySettings(store);
  };
  useRefetchOnReturn(load);
  const follow = useEffectEvent(load);
  useEffect(() => onSettingsChangedElsewhere(() => follow()), []);
}
