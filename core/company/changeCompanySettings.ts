import { COMPANY_FEATURES, isFeatureOn } from '../lib/companyFeatures.ts';
import type { CompanySettings } from '../records/company.ts';
import type { ServiceResult } from '../records/result.ts';
import { saveCompanySettings } from '../services/companies.ts';
import { registerPersonalState } from '../session/personalState.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { Edits } from '../store/edits.ts';

const edits = new Edits<CompanySettings>('company settings');
/** What the server has, while changes to it are on their way. */
let stored: CompanySettings | undefined;
registerPersonalState(() => (stored = undefined));

/**
 * Changes what an owner decides for the whole company. It shows at once, in the settings and in the features that the
 * navigation offers; a failure takes it back, and the caller tells of it.
 */
export async function changeCompanySettings(
  store: Pick<AppStore, 'now' | 'batch' | 'setItem' | 'setItemFn'>,
  changes: CompanySettings,
): Promise<ServiceResult> {
  stored ??= store.now().companySettings;
  const company = 'current';
  const edit = edits.addEdit(company, changes);
  const show = () => {
    if (!stored) return; // somebody else has signed in
    const settings = edits.apply(company, stored);
    const changed = (Object.keys(changes) as (keyof CompanySettings)[]).map((key) => [key, settings[key]]);
    store.batch(() => {
      // The others may have been loaded meanwhile.
      store.setItemFn('companySettings', (now) => ({ ...now, ...Object.fromEntries(changed) }));
      store.setItemFn('allowedFeatures', (routes) =>
        COMPANY_FEATURES.filter(({ key }) => key in changes).reduce((now, feature) => {
          const others = now.filter((route) => route !== feature.route);
          if (!isFeatureOn(settings, feature)) return others;
          return now.includes(feature.route) ? now : [...now, feature.route];
        }, routes),
      );
    });
  };
  show();
  const answer = await edit.save(
    () => saveCompanySettings(changes),
    () => void (stored = { ...stored, ...changes }),
  );
  show();
  if (!edits.of(company)) stored = undefined;
  return answer;
}
