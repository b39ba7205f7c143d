/*
 * Shows the person's count of open claims, and loads it again whenever the page event for the
 * navigation counts is raised.
 */
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import { getClaimLoad } from '#core/services/jobBoard.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** How many tasks the person has taken from the board and not finished. */
export function OpenClaims() {
  const me = useSelect('userData', (user) => user?.companyUser.id);
  // The id is part of the key, so another person does not get this one's count. Until the user is
  // known there is no key.
  const { data, reload } = useRequest(me === undefined ? undefined : `claims ${me}`, getClaimLoad);
  usePageEvent('refresh-nav-counts', () => void reload());
  // Takes a count given as text or as a number. A missing one becomes NaN, and then 0.
  const count = Math.trunc(Number(data?.counts[String(me)])) || 0;
  // Compares instead of using the count itself, because React would print a bare 0.
  return (
    count > 0 && (
      <p className="flex-none text-ink-2">
        You have <b className="font-semibold text-ink">{count}</b> open claim{count === 1 ? '' : 's'}
      </p>
    )
  );
}
