import { ExternalLink } from 'lucide-react';
import { useMemo } from 'react';
import { useConversation } from '#components/chat/conversation/useConversation.ts';
import { ChatPanel } from '#components/chat/panel/ChatPanel.tsx';
import { invoiceRooms } from '#components/chat/rooms/invoiceRooms.ts';
import { useUnreadByRoom } from '#components/chat/rooms/useUnreadByRoom.ts';
import { viewerOf } from '#components/chat/rooms/viewer.ts';
import { useTypingInRooms } from '#components/chat/typing/useTypingInRooms.ts';
import { isGuest } from '#components/people/isGuest.ts';
import { DEFAULT_CLIENT_COLOR, getTextColor } from '#core/lib/colors.ts';
import { sameId } from '#core/lib/sameId.ts';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import type { ViewPropsByType } from '../../../views.ts';
import { ChatFrame } from '../frame/ChatFrame.tsx';
import { usePinnedRooms } from '../rooms/usePinnedRooms.ts';

/** Letters of an invoice's number in its tag, with the "#". */
const MOST_LETTERS = 8;

/** An invoice's chat, beside the list of chats or alone over the page. */
export default function InvoiceChatDrawer({
  invoiceId,
  invoiceInfo,
  position,
  initialRoom,
  onClose,
}: ViewPropsByType['invoice']) {
  const number = String(invoiceId);
  const { state } = useAppContext();
  const { userData, my_companies, company_users, clients, invoices } = state;
  const conversation = useConversation('invoice', number);
  const { messages } = conversation;
  const pins = usePinnedRooms('invoice', number);
  const unread = useUnreadByRoom('invoice', number);

  const invoice = invoices.find((one) => sameId(one.invoice_id, number));
  const client = clients.find(({ id }) => sameId(id, invoice?.to_client_id));
  const clientName = client?.name || invoiceInfo?.client_name || undefined;
  const color = client?.color || invoiceInfo?.client_color || DEFAULT_CLIENT_COLOR;
  const rooms = useMemo(() => {
    const { companyId, companyName } = viewerOf(userData, my_companies);
    const team = company_users.filter(
      (person) => person.status === 'active' && !isGuest(person) && sameId(person.company_id, companyId),
    );
    return invoiceRooms({ companyName, clientName, team, messages });
  }, [userData, my_companies, company_users, clientName, messages]);
  const tabs = useTypingInRooms('invoice', number, rooms);

  const address = `/invoice/${encodeURIComponent(number)}`;
  const hasPage = usePlaces().hasPage(address);
  return (
    <ChatFrame
      name={`Invoice #${number}`}
      position={position}
      onClose={onClose}
      head={
        <>
          <span
            className="tlm-project flex-none"
            title={`#${number}`}
            style={{ backgroundColor: color, color: getTextColor(color) }}
          >
            {`#${number}`.slice(0, MOST_LETTERS)}
          </span>
          <h2 className="min-w-0 flex-1 truncate" title={clientName}>
            {clientName || (conversation.isLoading ? <span className="tlm-skeleton block h-4 w-37.5" /> : 'Invoice')}
          </h2>
          {hasPage && <IconButton Icon={ExternalLink} label="Open invoice" onClick={() => window.open(address)} />}
        </>
      }
    >
      <ChatPanel
        {...pins}
        entityType="invoice"
        entityId={number}
        conversation={conversation}
        tabs={tabs}
        unread={unread}
        defaultRoom={initialRoom}
      />
    </ChatFrame>
  );
}
