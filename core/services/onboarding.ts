import { api } from '../api/ApiClient.ts';

/** Tells the server that the person has been welcomed. */
export function markOnboardingSeen() {
  return api.post('onboarding/seen');
}
