import { sameId } from '#core/lib/sameId.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { chatIdOf } from './chatIdOf.ts';
import { isChatOf } from './isChatOf.ts';
import { isSameRoom } from './isSameRoom.ts';

/**
 * "open": the entry's chat is open, or was the last one. "beside": another room of the open chat. Each row asks for what
 * concerns itself, so that a chat which opens draws the rows alone that it changes.
 */
export function useChatHighlight(chat: ChatEntry): 'open' | 'beside' | undefined {
  const { chat_type: type = 'task', _room_type: room } = chat;
  const isDirect = type === 'direct' || type === 'group';

  const isViewOpen = useSelect('currentView', (view) => view !== undefined && isChatOf(chat, view.type, view.id));
  const isDirectOpen = useSelect('selectedDirectChatId', (selected) => isChatOf(chat, 'direct', selected));
  const companyId = useSelect('userData', (userData) => userData?.companyUser.company_id);
  const isOtherRoom = useSelect(
    'activeChatRoom',
    (active = '') => room !== undefined && active !== '' && !isSameRoom(active, room, chat, companyId),
  );
  const isLast = useSelect('lastOpenedChatId', (last) => sameId(last, chatIdOf(chat)));
  const isLastType = useSelect('lastOpenedChatType', (last) =>
    isDirect ? last === 'direct' || last === 'group' : type !== 'timer' && last === type,
  );
  const isRemembered = isLast && isLastType;
  const hasView = useSelect('currentView', (view) => isRemembered && view !== undefined);
  const hasDirect = useSelect('selectedDirectChatId', (selected) => isRemembered && selected !== undefined);

  if (isViewOpen) return isOtherRoom && (type === 'task' || type === 'project') ? 'beside' : 'open';
  return isDirectOpen || (isRemembered && !hasView && !hasDirect) ? 'open' : undefined;
}
