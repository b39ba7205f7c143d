/*
 * Shows the settings of the company, taken from the store and not from the result of the request.
 * CompanyInformation stands outside Loaded and is there at once; the other sections wait for data.
 * The vault section also needs "vault" among the allowed features.
 */
import { useContext } from 'react';
import { loadCompanySettings } from '#core/company/changeCompanySettings.ts';
import { START_STATE } from '#core/store/state.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { AiTimeMultiplier } from './company/AiTimeMultiplier.tsx';
import { CompanyInformation } from './company/CompanyInformation.tsx';
import { CompanyLanguage } from './company/CompanyLanguage.tsx';
import { Features } from './company/Features.tsx';
import { ReportingTimeZone } from './company/ReportingTimeZone.tsx';
import { VaultManagement } from './company/vaults/VaultManagement.tsx';

/** What owners decide for their whole company. Another one may have changed it since the page was loaded. */
export default function CompanySettings() {
  // Must be rendered below a provider of StoreContext; the "!" only quiets the type.
  const store = useContext(StoreContext)!;
  const settings = useSelect('companySettings', (company) => company);
  const hasVault = useSelect('allowedFeatures', (features) => features.includes('vault'));
  const request = useRequest('company settings', (signal) => loadCompanySettings(store, signal));
  // Compared by identity: while the store still holds the very object of START_STATE, nothing has
  // been loaded and the skeleton may show. Once there is data, isLoading is forced to false below,
  // so known settings stay visible while they are fetched again.
  const data = settings === START_STATE.companySettings ? undefined : settings;
  return (
    <>
      <CompanyInformation />
      <Loaded
        request={{ ...request, data, isLoading: !data && request.isLoading }}
        skeleton={
          <div className="grid gap-4">
            {['h-70', 'h-55', 'h-55', 'h-40'].map((height, at) => (
              <div key={at} className={`tlm-skeleton rounded-card ${height}`} />
            ))}
          </div>
        }
      >
        {(shown) => (
          <>
            <Features settings={shown} />
            <ReportingTimeZone zone={shown.timezone ?? ''} />
            <AiTimeMultiplier multiplier={shown.ai_time_multiplier ?? 1} />
            <CompanyLanguage language={shown.base_language || 'en'} />
            {hasVault && <VaultManagement />}
          </>
        )}
      </Loaded>
    </>
  );
}
