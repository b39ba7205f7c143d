import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { needed } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';

/** The command-line tool that waits to be let in. */
export interface CliLogin {
  /** Names this one sign-in. */
  readonly state: string;
  readonly device_label: string;
  /** The address that it asked from. */
  readonly init_ip?: string | null;
}

export function getCliLogin(state: string, signal?: AbortSignal): Promise<ServiceResult<CliLogin>> {
  return api
    .expecting<CliLogin>({ state: needed, device_label: '' })
    .get(apiPath`cli-login/details/${state}`, {}, signal);
}

/** Lets the tool in as the person, with a key of its own. */
export function authorizeCliLogin(state: string): Promise<ServiceResult> {
  return api.post(apiPath`cli-login/authorize/${state}`, {}, jsonBody);
}
