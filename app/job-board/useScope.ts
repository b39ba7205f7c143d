import { useEffect, useState } from 'react';
import { readStored, writeStored } from '#core/lib/storage.ts';
import { isOwner } from '#core/session/role.ts';
import { START_STATE } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** Offers in the person's own projects, or in all of the company's. */
export type Scope = 'mine' | 'all';

const KEY = 'jobBoardScope';
/** So long the offers wait for the company's settings, which may have failed to load. */
const PATIENCE_MS = 2000;

/** Which offers are listed, as this browser remembers it. Where the company shows members only their own, there is no choice. */
export function useScope() {
  const isAdmin = useSelect('userData', isOwner);
  const settings = useSelect('companySettings', (company) => company);
  const isKnown = isAdmin || settings !== START_STATE.companySettings;
  const hasChoice = isAdmin || (isKnown && settings.job_board_pool_membership_only !== true);
  const [chosen, choose] = useState<Scope>(() => (readStored(KEY) === 'mine' ? 'mine' : 'all'));
  useEffect(() => {
    if (hasChoice) writeStored(KEY, chosen);
  }, [hasChoice, chosen]);
  const [isWaiting, setIsWaiting] = useState(!isKnown);
  useEffect(() => {
    const timer = setTimeout(() => setIsWaiting(false), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, []);
  /** None while nobody knows yet. Everybody may see what is offered in their own projects. */
  const scope: Scope | undefined = hasChoice ? chosen : isKnown || !isWaiting ? 'mine' : undefined;
  return { scope, hasChoice, choose };
}
