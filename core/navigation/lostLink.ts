import { startStopwatch } from '../lib/clock.ts';
import { registerPersonalState } from '../session/personalState.ts';
import { readSession } from '../session/session.ts';
import { splitQuery } from './viewsInQuery.ts';

/** Milliseconds after the person has closed it, as they may on the way to their other companies. */
const STAYS_FOR = 60_000;

interface LostLink {
  readonly place: string;
  /** The company that doesn't have it. */
  readonly companyId: number | undefined;
  sinceClosed: () => number;
}
let latest: LostLink | undefined;
registerPersonalState(() => void (latest = undefined));

const currentCompany = () => readSession()?.companyUser?.company_id;

/**
 * Remembers a place within the web client while the person reads that this company doesn't have it; without one, what the
 * address has open. Returns the end of that.
 */
export function rememberLostLink(place = `${location.pathname}?${splitQuery(location.search).views}`): () => void {
  const link: LostLink = { place, companyId: currentCompany(), sinceClosed: () => 0 };
  latest = link;
  return () => void (link.sinceClosed = startStopwatch());
}

/** Where the person goes on who has changed to another company, which may have it. */
export function lostLink(): string | undefined {
  if (!latest || latest.companyId === currentCompany()) return undefined;
  return latest.sinceClosed() < STAYS_FOR ? latest.place : undefined;
}
