import type { Mail } from './call.ts';
import { demoDays } from './demo/days.ts';
import { demoPeople, type PeopleRecords } from './demo/people.ts';

/** All that the server knows: plain data in lists, each fact once. What follows from it is computed for each answer. */
export type Records = PeopleRecords & { mails: Mail[] };

/** The demo company as it stands on its first day. */
export function createDemo(now: Date): Records {
  const days = demoDays(now);
  return { ...demoPeople(days), mails: [] };
}
