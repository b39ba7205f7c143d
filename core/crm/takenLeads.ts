import type { Lead } from '../records/lead.ts';

type Follower = (lead: Lead) => void;

const followers = new Set<Follower>();

/** Has a list or a dialog follow what the server has saved of leads, also by steps of an earlier visit. Returns the end of it. */
export function followLeads(follower: Follower): () => void {
  followers.add(follower);
  return () => void followers.delete(follower);
}

/** To be called with what the server has of a lead once a change is saved. */
export function takeLead(lead: Lead): void {
  for (const follow of followers) follow(lead);
}
