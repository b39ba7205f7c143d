import { useContext, useEffect } from 'react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { OnDemand, preload } from '#ui/loading/onDemand.tsx';

const load = () => loadOnDemand(() => import('./DirectChatModal.tsx'));

/** The direct or group chat that is open beside the list of `chats`. */
export function OpenDirectChat({ chats }: { readonly chats: readonly ChatEntry[] }) {
  const store = useContext(StoreContext)!;
  const chatId = useSelect('selectedDirectChatId', (id) => id);
  // Loaded ahead, so that nothing flickers when this is opened in place of a chat of another kind.
  const canOpen = chats.length > 0;
  useEffect(() => {
    if (canOpen) void preload(load).catch(() => {}); // shown when it is opened
  }, [canOpen]);
  if (!chatId) return null;
  const onClose = () => store.setItem('selectedDirectChatId', undefined);
  return (
    <ErrorBoundary key={chatId} label="direct-chat" fallbackTitle="This chat couldn't open" onReset={onClose}>
      <OnDemand load={load} props={{ chatId, chatInfo: chats.find(({ id }) => sameId(id, chatId)), onClose }} />
    </ErrorBoundary>
  );
}
