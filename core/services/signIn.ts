import { api } from '../api/ApiClient.ts';
import type { UserData } from '../records/person.ts';
import type { ServiceResult } from '../records/result.ts';

/** Signs in; the answer is the session, and `status` "active" says that it holds. */
export function loginUser(email: string, password: string): Promise<ServiceResult<UserData & { status: string }>> {
  return api.post('login', { email, password });
}
