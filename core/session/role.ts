import type { UserData } from '../records/person.ts';

/** What a session says of the person's place in the company. */
export type Membership = {
  readonly role?: UserData['role'];
  readonly companyUser?: Partial<Pick<UserData['companyUser'], 'user_role'>>;
};

/** Whether somebody runs the current company. */
export function isOwner(session: Membership | null | undefined): boolean {
  return session?.role === 'admin' || session?.companyUser?.user_role === 'admin';
}

/** What the person may see, as the navigation names it; none when nobody is signed in. */
export function roleOf(session: Membership | null | undefined): UserData['role'] | undefined {
  return isOwner(session) ? 'admin' : session?.role;
}
