import { api } from '../api/ApiClient.ts';
import { repeatable } from '../api/repeatable.ts';
import { maybe, neededFlag } from '../records/record.ts';

/** Tells the server that the person has been welcomed. */
export function markOnboardingSeen() {
  return api.post('onboarding/seen');
}

/** Has the person welcomed again. */
export function resetOnboarding() {
  return api.post('onboarding/reset');
}

export interface Subscription {
  /** On while missing. */
  readonly enabled?: boolean;
}
const subscription = { enabled: maybe(neededFlag) };

/** Short tips during somebody's first weeks. */
export function getMarketingEmails(signal?: AbortSignal) {
  return api.expecting<Subscription>(subscription).get('onboarding/marketing-emails', {}, signal);
}

export function setMarketingEmails(enabled: boolean) {
  return repeatable(() => api.post('onboarding/marketing-emails', { enabled: String(enabled) }));
}

/** What changed in the product, once a month. */
export function getFeatureReleaseEmails(signal?: AbortSignal) {
  return api.expecting<Subscription>(subscription).get('onboarding/feature-releases-emails', {}, signal);
}

export function setFeatureReleaseEmails(enabled: boolean) {
  return repeatable(() => api.post('onboarding/feature-releases-emails', { enabled: String(enabled) }));
}

export interface TestDrip {
  /** Mails that were queued. */
  readonly sent?: number;
  readonly errors?: readonly { readonly message: string }[];
  readonly email?: string;
  readonly mail?: { readonly mailer?: string; readonly host?: string; readonly from_address?: string };
}

/** Mails all tips to the person who asks. For operators. */
export function sendTestDrip() {
  return api.expecting<TestDrip>({}).post('onboarding/test-drip');
}
