import { useCallback, useEffect, useRef, useState } from 'react';
import { type Id, sameId } from '#core/lib/sameId.ts';
import { serverNow } from '#core/lib/time.ts';
import type { ChatMessage, ChatType, ReadReceipt } from '#core/records/chat.ts';
import { getReadReceipts, markMessageSeen } from '#core/services/readReceipts.ts';
import { useSelect, useStoreEvent } from '#core/store/useAppContext.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

export interface ReadReceipts {
  /** One for each reader, the person included; none until the server has told. */
  readonly receipts: readonly ReadReceipt[] | undefined;
  readonly isLoading: boolean;
  /** The last message that the person had seen when the chat was opened, if any. */
  readonly lastSeenId: ChatMessage['id'] | undefined;
  /** Notes that the person has seen a message and all before it. */
  readonly markAsSeen: (id: ChatMessage['id']) => void;
}

const NOBODY: readonly never[] = [];

/** Who has read a chat how far, kept current, and how far the person has. Receipts belong to all rooms of the chat. */
export function useReadReceipts(
  chatType: ChatType,
  chatId: Id,
  assignedUserIds: readonly number[] = NOBODY,
): ReadReceipts {
  const key = `${chatType} ${chatId}`;
  const viewer = useSelect('userData', (user) => user?.companyUser);
  const viewerId = viewer?.id;

  const { data, isLoading, reload, change } = useRequest(key, async (signal) => {
    const answer = await getReadReceipts(chatType, chatId, assignedUserIds, signal);
    if (!answer.success && !signal.aborted && answer.status !== 429) {
      console.error('Error fetching read receipts:', answer);
    }
    return answer;
  });
  useCatchUp(() => void reload());

  const assigned = assignedUserIds.map(String).toSorted().join();
  const asked = useRef({ key, assigned });
  useEffect(() => {
    const isOther = asked.current.key === key && asked.current.assigned !== assigned;
    asked.current = { key, assigned };
    if (isOther) void reload();
  }, [key, assigned, reload]);

  const put = useCallback(
    (receipt: ReadReceipt) => change((answer) => ({ ...answer, receipts: withReceipt(answer.receipts, receipt) })),
    [change],
  );
  useStoreEvent('newReadReceipt', ({ chat_type, chat_id, company_user_id, last_seen_message_id, user }) => {
    if (chat_type !== chatType || !sameId(chat_id, chatId) || !company_user_id || !last_seen_message_id) return;
    const known = data?.receipts.find((receipt) => sameId(receipt.company_user_id, company_user_id))?.user;
    put({
      company_user_id,
      last_seen_message_id,
      last_seen_at: serverNow(),
      user: { name: '', color: null, image_url: null, ...known, ...user },
    });
  });

  // The person's own receipt moves on as they read.
  const [opened, setOpened] = useState<{ readonly key: string; readonly lastSeenId: string | undefined }>();
  if (data && opened?.key !== key) {
    const mine = data.receipts.find(({ company_user_id }) => sameId(company_user_id, viewerId));
    setOpened({ key, lastSeenId: mine?.last_seen_message_id });
  }

  const marked = useRef<string>(undefined);
  const markAsSeen = useCallback(
    async (id: ChatMessage['id']) => {
      const mark = `${key} ${id}`;
      if (!viewer || marked.current === mark) return;
      marked.current = mark;
      const answer = await markMessageSeen(chatType, chatId, id);
      if (!answer.success) {
        if (marked.current === mark) marked.current = undefined;
        console.error('Error marking message as seen:', answer);
        return;
      }
      const { name, color, image_url = null } = viewer;
      const receipt = { company_user_id: viewer.id, last_seen_message_id: id, last_seen_at: serverNow() };
      put({ ...receipt, user: { name, color, image_url } });
    },
    [key, chatType, chatId, viewer, put],
  );

  return {
    receipts: data?.receipts,
    isLoading,
    lastSeenId: opened?.key === key ? opened.lastSeenId : undefined,
    markAsSeen,
  };
}

/** A reader keeps their place in the list. */
function withReceipt(receipts: readonly ReadReceipt[], receipt: ReadReceipt): readonly ReadReceipt[] {
  const at = receipts.findIndex(({ company_user_id }) => sameId(company_user_id, receipt.company_user_id));
  return at < 0 ? [...receipts, receipt] : receipts.with(at, receipt);
}
