import { sameId } from '../lib/sameId.ts';
import type { UserData } from '../records/person.ts';
import { isStoredFor } from '../session/session.ts';
import { placeWithinApp } from './placeWithinApp.ts';

/** What a sign-in page knows of the person's way there. */
export interface SignInIntent {
  /** Where they asked to go; else they go on where they were last. */
  readonly redirect?: string | null;
  /** Whose place that was, if it was left by an expired session. It is not for anybody else. */
  readonly formerUserId?: number | undefined;
  /** The name of the company that they have just joined. */
  readonly company?: string | null | undefined;
}

/** Where a person goes on who is about to sign in. */
export function placeAfterSignIn(session: UserData, { redirect, formerUserId }: SignInIntent = {}): string {
  const asked = sameId(formerUserId ?? session.user_id, session.user_id) ? redirect : null;
  const last = isStoredFor(session) ? localStorage.getItem('lastURL') : null;
  return placeWithinApp(asked) ?? placeWithinApp(last) ?? '/';
}
