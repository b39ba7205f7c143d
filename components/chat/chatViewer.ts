import { useMemo } from 'react';
import type { UserData } from '#core/records/person.ts';
import { roleOf } from '#core/session/role.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** Who looks at chats, as their rooms depend on it. */
export interface ChatViewer {
  readonly companyId: number | undefined;
  /** Guests talk in one room of each chat. */
  readonly isGuest: boolean;
}

export const chatViewerOf = (me: UserData | undefined): ChatViewer => ({
  companyId: me?.companyUser.company_id,
  isGuest: roleOf(me) === 'guest_user',
});

/** The signed-in person; the same record while nothing of it changes. */
export function useChatViewer(): ChatViewer {
  const companyId = useSelect('userData', (me) => chatViewerOf(me).companyId);
  const isGuest = useSelect('userData', (me) => chatViewerOf(me).isGuest);
  return useMemo(() => ({ companyId, isGuest }), [companyId, isGuest]);
}
