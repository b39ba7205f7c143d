import { sameId } from '../lib/sameId.ts';
import { within } from '../lib/within.ts';
import type { UserData } from '../records/person.ts';
import { loadUsers } from '../services/members.ts';
import { getSetupStatus } from '../services/setupCards.ts';
import { enterCompany, readSession } from './session.ts';
import { setupProgress } from './setupProgress.ts';
import { membershipOf } from './withMembership.ts';

/** Nobody waits longer for the number on the gear. */
const SETUP_MS = 3000;

/** Stores who the person is in the company that the server works in now. Says whether it could be learnt. */
export async function takeOverMembership(): Promise<boolean> {
  const [answer, setup] = await Promise.all([loadUsers(), within(SETUP_MS, getSetupStatus())]);
  if (!answer.success) return false;
  const own = answer.users.find((member) => sameId(member.user_id, readSession()?.user_id));
  if (!own) return false;
  enterCompany({
    role: own.user_role as UserData['role'], // workers never sign in
    companyUser: membershipOf(own),
    // The former company's would be wrong here; without any, the loaded page asks again.
    ...(setup?.success ? setupProgress(setup) : { setup_completed_at: undefined, setup_pending_count: undefined }),
  });
  return true;
}
