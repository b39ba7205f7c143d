import { isUnanswered } from '#core/api/isUnanswered.ts';
import { repeatable } from '#core/api/repeatable.ts';
import { sameId } from '#core/lib/sameId.ts';
import { withoutStandIns } from '#core/records/record.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { loadUsers, updateGlobalProfile } from '#core/services/members.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import type { Picture } from './ProfileForms.tsx';
import { isContested, type Typed } from './useTypedField.ts';

type Names = Readonly<Record<'name' | 'email', string>>;

interface ProfileChanges {
  /** None where nobody has typed. */
  readonly name: Typed | undefined;
  readonly email: Typed | undefined;
  readonly picture: Picture;
  /** For another address; empty when the person has none. */
  readonly password?: string;
}

export type Saving =
  | { readonly outcome: 'saved' }
  /** Somebody else has changed something of it as well, so nothing was sent. */
  | { readonly outcome: 'contested'; readonly newest: Partial<Names> }
  /** The server may have what was sent all the same. */
  | { readonly outcome: 'failed'; readonly answer: ServiceFailure; readonly sent?: Names };

/**
 * Saves how the person is known in all their companies. The request replaces name and address, so these are read first,
 * and what was typed is laid over them. Saves of other windows wait for their turn, or an older name could win.
 */
export async function saveGlobalProfile(store: AppStore, changes: ProfileChanges): Promise<Saving> {
  const saving = await inOwnTurn('profile', () => save(store, changes));
  return 'outcome' in saving ? saving : { outcome: 'failed', answer: saving };
}

async function save(
  { now, batch, setItemFn, updateItem }: AppStore,
  { name: typedName, email: typedEmail, picture: { file, isRemoved }, password }: ProfileChanges,
): Promise<Saving> {
  const present = await loadUsers(new AbortController().signal); // with one it shares no older answer
  if (!present.success) return { outcome: 'failed', answer: present };
  const own = present.users.find(({ id }) => sameId(id, now().userData?.companyUser.id));
  if (own) updateItem('company_users', own);
  const { user_id, companyUser, email: login, image_url: formerPicture } = now().userData!;
  const { name, email } = { ...companyUser, ...(own && withoutStandIns(own)) };
  const newest = {
    ...(isContested(typedName, name) && { name }),
    ...(isContested(typedEmail, email) && { email }),
  };
  if (Object.keys(newest).length > 0) return { outcome: 'contested', newest };

  const next = { name: typedName?.text ?? name, email: typedEmail?.text ?? email };
  // The company may know them by another address, which must not become the one that signs them in.
  const fields = typedEmail || isSameAddress(email, own?.user.email ?? login) ? next : { name: next.name };
  const sent = {
    ...fields,
    ...(isRemoved && { remove_avatar: true }),
    ...(password !== undefined && { current_password: password }),
  };
  const answer = await repeatable(() => updateGlobalProfile(sent, file));
  if (!answer.success) return { outcome: 'failed', answer, ...(isUnanswered(answer) && { sent: next }) };

  const image_url = ('avatar_url' in answer ? answer.avatar_url : formerPicture) ?? null;
  const known = { ...fields, image_url };
  batch(() => {
    setItemFn('company_users', (members) =>
      members.map((one) =>
        sameId(one.user_id, user_id)
          ? { ...one, ...known, avatar_url: image_url, user: { ...one.user, ...known } }
          : one,
      ),
    );
    setItemFn(
      'userData',
      (session) => session && { ...session, ...known, companyUser: { ...session.companyUser, ...known } },
    );
  });
  return { outcome: 'saved' };
}

/** Addresses count in any case, and without the blanks around them. */
export const isSameAddress = (one: string, other: string) => one.trim().toLowerCase() === other.trim().toLowerCase();
