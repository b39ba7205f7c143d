import { answerIn } from '../api/answerIn.ts';
import { api } from '../api/ApiClient.ts';
import { fetchAnswer } from '../api/fetchAnswer.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { NO_ANSWER } from '../api/noAnswer.ts';
import { readAnswer } from '../api/readAnswer.ts';
import { restUrl } from '../api/restUrl.ts';
import { errorMessage } from '../errors/errorText.ts';
import { type Invitation, invitation, type UserData, userData } from '../records/person.ts';
import { answer } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';

/** The session; `status` "active" says that it holds. */
type SignIn = UserData & { readonly status: string };

const signIn = answer<SignIn>({ ...userData.fields, status: '' });

/** What somebody sends who takes up an invitation. */
export interface Acceptance {
  /** From the link in the mail, like the address. */
  readonly token: string;
  readonly email: string;
  readonly name: string;
  readonly password: string;
}

export function loginUser(email: string, password: string): Promise<ServiceResult<SignIn>> {
  return openSession(api.post('login', { email, password }));
}

/** Creates an account together with its company, and signs in. */
export function registerUser(
  name: string,
  email: string,
  company: string,
  password: string,
  confirm_password: string,
  referred_by_code?: string | null,
): Promise<ServiceResult<SignIn>> {
  return openSession(api.post('register', { name, email, company, password, confirm_password, referred_by_code }));
}

/**
 * Founds the company of an account that was opened elsewhere, and signs in. The account's own token signs the request,
 * whoever is signed in here.
 */
export async function registerCompanyName(company_name: string, auth_token: string): Promise<ServiceResult<SignIn>> {
  try {
    const { ok, status, body } = await fetchAnswer(restUrl('register-company-name'), {
      method: 'POST',
      headers: { ...jsonBody, Authorization: `Bearer ${auth_token}` },
      body: JSON.stringify({ company_name }),
    });
    return await openSession(
      Promise.resolve(ok ? answerIn(body as object) : { success: false, status, ...(body as object) }),
    );
  } catch (error) {
    console.warn('[API] No answer: POST register-company-name', errorMessage(error));
    return { success: false, error: NO_ANSWER };
  }
}

/** Who may not come in is told so, often with the HTTP status of a success. */
async function openSession(request: Promise<ServiceResult>): Promise<ServiceResult<SignIn>> {
  const sent = await request;
  if (sent.success && sent.status !== 'active') return { status: 200, ...sent, success: false };
  return readAnswer('POST login', signIn, sent);
}

/** Asks for the mail with which a password can be set anew. */
export function forgotPassword(email: string): Promise<ServiceResult> {
  return api.post('forgot-password', { email });
}

export function resetPassword(data: {
  readonly token: string;
  readonly email: string;
  readonly password: string;
  readonly password_confirmation: string;
}): Promise<ServiceResult> {
  return api.post('reset-password', data);
}

/** The session of somebody else, for the staff that runs the platform. A message is a refusal, whatever stands beside it. */
export async function impersonateByEmail(email: string): Promise<ServiceResult<UserData>> {
  const sent = await api.post('impersonate_by_email', { email });
  if (sent.success && sent.message) return { status: 200, ...sent, success: false };
  const session = readAnswer('POST impersonate_by_email', userData, sent);
  return session.success ? { ...session, is_impersonated: true } : session; // older servers don't say so
}

export function getInviteData(
  email: string,
  token: string,
  signal?: AbortSignal,
): Promise<ServiceResult<{ data: Invitation }>> {
  return api.expecting({ data: invitation }).get('invite-data', { email, token }, signal);
}

/** Joins the company, without signing in. */
export function acceptInvite(
  data: Acceptance,
): Promise<ServiceResult<{ user?: { readonly id: number }; company_user?: { readonly id: number } }>> {
  return api
    .expecting<{ user?: { readonly id: number }; company_user?: { readonly id: number } }>({})
    .post('accept-invite', data);
}

export function getGuestInviteData(
  email: string,
  token: string,
  signal?: AbortSignal,
): Promise<ServiceResult<{ data: Invitation }>> {
  return api.expecting({ data: invitation }).get('guset-invite-token', { email, token }, signal); // the server's spelling
}

export function acceptGuestInvite(data: Acceptance): Promise<ServiceResult> {
  return api.post('accept-guest_invite', data);
}
