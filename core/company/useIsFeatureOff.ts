import type { CompanyFeature } from '../records/company.ts';
import { START_STATE } from '../store/state.ts';
import { useSelect } from '../store/useAppContext.ts';

/** Whether the company has switched a part of the product off. Until that is known, it counts as on. */
export const useIsFeatureOff = (feature: CompanyFeature): boolean =>
  useSelect('allowedFeatures', (features) => features !== START_STATE.allowedFeatures && !features.includes(feature));
