import { type ComponentProps, useContext, useMemo, useState } from 'react';
import { openChat } from '#components/chat/list/openChat.ts';
import { getDirectChatUsers } from '#core/services/directChats.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { ChatLists } from '../lists/chatLists.ts';
import { createChatOnce } from './createChatOnce.ts';
import type { NewChatModal } from './NewChatModal.tsx';

const NOBODY: readonly never[] = [];

/** The dialog for a new chat, and what it does. */
export function useNewChat({ direct, groups, loadDirectChats }: ChatLists) {
  const store = useContext(StoreContext)!;
  const me = useSelect('userData', (userData) => userData!.companyUser.id);
  const [openings, setOpenings] = useState(0);
  const [isOpen, setIsOpen] = useState(false);
  const request = useRequest(openings > 0 ? `people ${openings}` : undefined, getDirectChatUsers);
  const existingChats = useMemo(() => [...direct, ...groups], [direct, groups]);
  // oxlint-disable-next-line react-hooks/exhaustive-deps -- each opening is a new chat
  const create = useMemo(() => createChatOnce(me), [me, openings]);

  const open = () => {
    setOpenings(openings + 1);
    setIsOpen(true);
  };
  const onClose = () => setIsOpen(false);
  const onOpenExistingChat: DialogProps['onOpenExistingChat'] = (id) => {
    setIsOpen(false);
    openChat(store, { id, chat_type: 'direct' });
  };
  const onCreateChat: DialogProps['onCreateChat'] = async (people, type, name) => {
    const { outcome, answer } = await create({ people, type, name, existing: existingChats });
    if (outcome !== 'done') return toastFailure(answer, "The chat couldn't be created. Try again.");
    await loadDirectChats();
    onOpenExistingChat(answer.id);
  };

  const { users = NOBODY } = request.data ?? request.previous ?? {};
  return {
    open,
    dialog: { isOpen, onClose, availableUsers: users, request, existingChats, onOpenExistingChat, onCreateChat },
  };
}

type DialogProps = ComponentProps<typeof NewChatModal>;
