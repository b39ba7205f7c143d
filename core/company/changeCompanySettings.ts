import { isUnanswered } from '../api/isUnanswered.ts';
import { ownRefusal } from '../api/ownRefusal.ts';
import { COMPANY_FEATURES, isFeatureOn } from '../lib/companyFeatures.ts';
import { onSavedElsewhere, tellOtherWindows } from '../preferences/saveSetting.ts';
import type { CompanySettings } from '../records/company.ts';
import type { ServiceResult, ServiceSuccess } from '../records/result.ts';
import { getCompanySettings, saveCompanySettings } from '../services/companies.ts';
import { hasChangedCompany } from '../session/hasChangedCompany.ts';
import { registerPersonalState } from '../session/personalState.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { Edits } from '../store/edits.ts';
import { type AppState, START_STATE } from '../store/state.ts';

type Store = Pick<AppStore, 'now' | 'batch' | 'setItem'>;
type Answer = Awaited<ReturnType<typeof getCompanySettings>>;

/** What an owner decides for the whole company, with the features that its people find. */
type Decided = Pick<AppState, 'companySettings' | 'allowedFeatures'>;

const COMPANY = 'current';
const edits = new Edits<Decided>('company settings');
/** What the server has, while changes to it are on their way. None before it was loaded. */
let stored: Decided | undefined;
registerPersonalState(() => (stored = undefined));

/**
 * Changes what an owner decides for the whole company. It shows at once, in the settings and in the features that the
 * navigation offers; a failure takes it back, and the caller tells of it.
 */
export async function changeCompanySettings(store: Store, changes: CompanySettings): Promise<ServiceResult> {
  stored ??= decidedIn(store);
  const change = (decided: Decided) => withSettings(decided, changes);
  const edit = edits.addEdit(COMPANY, change);
  show(store);
  const answer = await edit.save(
    async () => (isOutdated(store) ? ELSEWHERE : saveCompanySettings(changes)),
    () => void (stored &&= change(stored)),
  );
  show(store);
  if (!edits.of(COMPANY)) stored = undefined;
  if (answer.success) tellOtherWindows(edits);
  else if (isUnanswered(answer)) void loadCompanySettings(store); // the server may have it all the same
  return answer;
}

/** Calls back when the settings were changed in another window. Returns the end of it. */
export const onSettingsChangedElsewhere = (callBack: () => void) => onSavedElsewhere(edits, callBack);

/** Call it when a load of the settings begins, and what it returns with the answer: that keeps what is changed meanwhile. */
export function beginSettingsLoad(store: Store): (answer: Partial<ServiceSuccess<Answer>>) => void {
  const withLater = edits.beginLoad();
  return ({ allowedFeatures, companySettings = {} }) => {
    if (!allowedFeatures) return;
    stored = withLater(COMPANY, { companySettings, allowedFeatures });
    show(store);
    if (!edits.of(COMPANY)) stored = undefined;
  };
}

/** Has the newest settings there: another owner may have changed them. */
export async function loadCompanySettings(store: Store, signal?: AbortSignal): Promise<Answer> {
  const take = beginSettingsLoad(store);
  const answer = await getCompanySettings(signal);
  if (answer.success && isOutdated(store)) return ELSEWHERE;
  if (answer.success && !signal?.aborted) take(answer);
  return answer;
}

/** The requests name no company: from a tab that still shows the former one they would reach the other. */
function isOutdated({ now }: Store): boolean {
  const { user_id, companyUser } = now().userData ?? {};
  return hasChangedCompany(user_id, companyUser?.company_id);
}
const ELSEWHERE = ownRefusal('You changed companies meanwhile.');

function show({ batch, setItem }: Store): void {
  if (!stored) return; // nothing is known yet, or somebody else has signed in
  const { companySettings, allowedFeatures } = edits.apply(COMPANY, stored);
  batch(() => {
    setItem('companySettings', companySettings);
    setItem('allowedFeatures', allowedFeatures);
  });
}

function decidedIn({ now }: Store): Decided | undefined {
  const { companySettings, allowedFeatures } = now();
  return companySettings === START_STATE.companySettings ? undefined : { companySettings, allowedFeatures };
}

function withSettings({ companySettings, allowedFeatures }: Decided, changes: CompanySettings): Decided {
  const settings = { ...companySettings, ...changes };
  const switched = COMPANY_FEATURES.filter(({ key }) => key in changes);
  return {
    companySettings: settings,
    allowedFeatures: switched.reduce((routes, feature) => {
      if (!isFeatureOn(settings, feature)) return routes.filter((route) => route !== feature.route);
      return routes.includes(feature.route) ? routes : [...routes, feature.route];
    }, allowedFeatures),
  };
}
