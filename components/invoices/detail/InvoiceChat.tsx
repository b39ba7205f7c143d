import { useMemo } from 'react';
import { useConversation } from '#components/chat/conversation/useConversation.ts';
import { timeOf } from '#components/chat/message/timeOf.ts';
import { RichChatPanel } from '#components/chat/richText/RichChatPanel.tsx';
import { richMessages } from '#components/chat/richText/richMessages.ts';
import { useTeam } from '#components/people/useTeam.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';

/** Where new messages go; the list shows those of the other room as well. */
const INTERNAL = 0;

/** What is said about an invoice, as it stands beside the document: in one list, and in formatted messages. */
export function InvoiceChat({ number }: { readonly number: InvoiceNumber }) {
  const me = useSelect('userData', (userData) => userData?.companyUser.id) ?? 0;
  const team = useTeam();
  const conversation = useConversation('invoice', number);
  const arePeopleLoading = useSelect('isWorkspaceLoading', (isLoading) => isLoading);
  const { failure, messages } = conversation;
  const tabs = useMemo(() => {
    const all = [...messages.values()].flat().toSorted((one, other) => timeOf(one) - timeOf(other));
    return [{ id: INTERNAL, name: '', users: team, messages: all }];
  }, [messages, team]);

  if (failure?.kind === 'other') {
    return (
      <FailureNotice className="m-4" onRetry={conversation.reload}>
        {failure.message}
      </FailureNotice>
    );
  }
  if (failure) return null; // the document says it
  return (
    <RichChatPanel
      {...richMessages(conversation.post, { company_user_id: me })}
      chatType="invoice"
      taskId={number}
      mentionUsers={team}
      tabs={tabs}
      // Messages are shown with their writers.
      fetchLoading={conversation.isLoading || arePeopleLoading}
      hasMore={conversation.hasOlder(INTERNAL)}
      onLoadMore={conversation.loadOlder}
      markRead={conversation.markRead}
      resend={conversation.resend}
      discard={conversation.discard}
      tick={conversation.tick}
      updateMessage={(message) => conversation.edit(message.id, message.message)}
      deleteMessage={(message) => conversation.remove(message.id)}
    />
  );
}
