import { useContext } from 'react';
import { COMPANY_FEATURES, isFeatureOn } from '#core/lib/companyFeatures.ts';
import type { CompanySettings } from '#core/records/company.ts';
import { loadSetupStatus } from '#core/session/loadSetupStatus.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { FeatureToggleRow } from '../FeatureToggleRow.tsx';
import { useCompanySetting } from './useCompanySetting.ts';

const RESTRICTION = {
  key: 'job_board_pool_membership_only',
  isOnAtFirst: false,
  label: 'Restrict Job Board to project members',
  description:
    "When off (default), any non-guest team member can browse and pick up tasks across the whole company — picking up joins them to the project. When on, only existing project members can see/claim a project's listings, and the board flags projects without eligible pickers.",
} as const;
const [JOB_BOARD] = COMPANY_FEATURES;

/** What the company uses of the product. */
export function Features({ settings }: { readonly settings: CompanySettings }) {
  const store = useContext(StoreContext)!;
  const { save } = useCompanySetting('Failed to update setting');
  /** What is off is no step of the set-up, whose steps the gear counts. */
  const turn = async (key: keyof CompanySettings, isOn: boolean) =>
    void ((await save({ [key]: isOn })) && loadSetupStatus(store));
  const switches = [...COMPANY_FEATURES, ...(isFeatureOn(settings, JOB_BOARD!) ? [RESTRICTION] : [])];
  return (
    <SettingsCard title="Features" text="Enable or disable optional features for your company.">
      <div className="-my-2">
        {switches.map((feature) => {
          const isOn = isFeatureOn(settings, feature);
          return (
            <FeatureToggleRow
              key={feature.key}
              feature={feature}
              isOn={isOn}
              onClick={() => void turn(feature.key, !isOn)}
            />
          );
        })}
      </div>
    </SettingsCard>
  );
}
