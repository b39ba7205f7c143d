import { startStopwatch } from '#core/lib/clock.ts';
import { sameId } from '#core/lib/sameId.ts';
import { getMyCompanies } from '#core/services/companies.ts';
import { hasPageEnded } from '#core/session/pageEnd.ts';
import { readSession } from '#core/session/session.ts';
import { takeOverMembership } from '#core/session/takeOverMembership.ts';

const PAUSE_MS = 60_000;
const SIGNS_OF_LIFE = ['focus', 'pointerdown', 'keydown'] as const;

/**
 * A change of company counts for all of the person's browsers and the desktop program, which nobody tells. So the server is
 * asked whenever they come back to the window, and once a minute while they work in it. Returns the end of that.
 */
export function followCompany(onChange: () => void): () => void {
  const end = new AbortController();
  const { signal } = end;
  let sinceLook = startStopwatch();
  async function look({ type }: Event): Promise<void> {
    if (type !== 'focus' && sinceLook() < PAUSE_MS) return;
    sinceLook = startStopwatch();
    const answer = await getMyCompanies(signal);
    if (!answer.success || sameId(answer.current_company_id, readSession()?.companyUser?.company_id)) return;
    // Meanwhile they may have changed company in this window, too.
    if ((await takeOverMembership()) && !signal.aborted && !hasPageEnded()) onChange();
  }
  for (const sign of SIGNS_OF_LIFE) window.addEventListener(sign, look, { signal });
  return () => end.abort();
}
