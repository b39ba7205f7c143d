import * as onboarding from '../onboarding.ts';
import { sends } from './sends.ts';

export const requests = sends(onboarding, {
  markOnboardingSeen: [[[], 'POST onboarding/seen']],
});
