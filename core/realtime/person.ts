import { sameId, type Id } from '../lib/sameId.ts';
import type { UserData } from '../records/person.ts';
import type { People } from './events.ts';

/** The signed-in person, as events name them: by user id, or by their membership of the company. */
export interface Person {
  readonly userId: Id;
  readonly companyUserId: Id | undefined;
}

export function personOf(session: UserData | undefined): Person | undefined {
  return session && { userId: session.user_id, companyUserId: session.companyUser?.id };
}

export function isAmong(people: People | undefined, person: Person): boolean {
  return Object.values<Id>(people ?? []).some((id) => sameId(id, person.userId));
}
