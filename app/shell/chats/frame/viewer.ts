import { sameId } from '#core/lib/sameId.ts';
import type { UserData } from '#core/records/person.ts';
import type { AppState } from '#core/store/state.ts';

/** Who looks at a chat, as its rooms depend on it. */
export interface Viewer {
  readonly companyId: number | undefined;
  /** None while it is not known. */
  readonly companyName: string | undefined;
  readonly isGuest: boolean;
}

export function viewerOf(me: UserData | undefined, companies: AppState['my_companies']): Viewer {
  const { company_id: companyId, user_role } = me?.companyUser ?? {};
  return {
    companyId,
    companyName: companies.find(({ id }) => sameId(id, companyId))?.name,
    isGuest: user_role === 'guest_user',
  };
}
