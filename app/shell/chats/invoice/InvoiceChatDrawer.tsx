/*
 * Draws the chat of one invoice in a drawer, with the invoice's document beside it where there is
 * room. The window decides first: a big one mounts ChatWithDocument, which holds the document's
 * state and passes it on, a small one mounts InvoiceChatView directly. InvoiceChatView then
 * measures its own content and leaves the document out while that is too narrow. Both ways end in
 * the same view, so the client's name and colour, the rooms and their counts are worked out in one
 * place.
 */
import { ExternalLink } from 'lucide-react';
import { useMemo } from 'react';
import { useConversation } from '#components/chat/conversation/useConversation.ts';
import { ChatPanel } from '#components/chat/panel/ChatPanel.tsx';
import { invoiceRooms } from '#components/chat/rooms/invoiceRooms.ts';
import { useRoomCounts } from '#components/chat/rooms/useRoomCounts.ts';
import { useUnreadByRoom } from '#components/chat/rooms/useUnreadByRoom.ts';
import { viewerOf } from '#components/chat/rooms/viewer.ts';
import { useTypingInRooms } from '#components/chat/typing/useTypingInRooms.ts';
import { notifyPage } from '#components/invoices/detail/invoiceMessages.ts';
import { InvoicePane } from '#components/invoices/detail/InvoicePane.tsx';
import { type InvoiceDocumentState, useInvoiceDocument } from '#components/invoices/document/useInvoiceDocument.ts';
import { useTeam } from '#components/people/useTeam.ts';
import { DEFAULT_CLIENT_COLOR, getTextColor } from '#core/lib/colors.ts';
import { invoicePath } from '#core/lib/invoices/invoicePath.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { FrameQuestions, useGuardedSteps } from '#ui/hooks/useGuardedSteps.ts';
import { useIsWide } from '#ui/hooks/useIsWide.ts';
import { useMediaQuery } from '#ui/hooks/useMediaQuery.ts';
import type { ViewPropsByType } from '../../../views.ts';
import { ChatFrame } from '../frame/ChatFrame.tsx';
import { usePinnedRooms } from '../rooms/usePinnedRooms.ts';

/** Letters of an invoice's number in its tag, with the "#". */
const MOST_LETTERS = 8;
/** Pixels below which the document would be cut off, as between two open drawers. */
const WITH_DOCUMENT = 700;
/**
 * Spread into the panel while the document is drawn. With 700 pixels of content, a panel of 400
 * leaves 300 to the document, and one at its `maxWidth` of 600 leaves 100.
 */
const BESIDE_DOCUMENT = { storageKey: 'chatPanel_drawer_width', width: 400, minWidth: 300, maxWidth: 600 };

type Props = ViewPropsByType['invoice'];

/** An invoice's chat, beside the list of chats or alone over the page. A wide window has room for the document, too. */
export default function InvoiceChatDrawer(props: Props) {
  const hasRoom = useMediaQuery('(width >= 768px) and (height >= 480px)');
  // The branches are different components, so crossing one of these limits while the chat is open
  // mounts the view anew and drops its local state.
  return hasRoom ? <ChatWithDocument {...props} /> : <InvoiceChatView {...props} />;
}

function ChatWithDocument({ onClose, ...props }: Props) {
  const { questions, guard } = useGuardedSteps();
  const close = () => guard(onClose);
  // Hooks cannot be called under a condition, so the document has a component of its own: a small
  // window does not mount it and does not run this hook.
  const document = useInvoiceDocument(
    { number: String(props.invoiceId) as InvoiceNumber },
    {
      onUpdateItem: (invoice) => notifyPage({ type: 'invoice-updated', invoice }),
      // The page is told before the drawer closes. `onClose` is called directly, not through the
      // guard, because the invoice is already gone.
      onDeleteItem(id) {
        notifyPage({ type: 'invoice-deleted', id });
        onClose();
      },
    },
  );
  // A refused document is passed on as undefined, which leaves the plain chat: no pane, and a
  // frame that is not wide.
  return (
    <FrameQuestions value={questions}>
      <InvoiceChatView {...props} onClose={close} document={document.isRefused ? undefined : document} />
    </FrameQuestions>
  );
}

interface ChatViewProps extends Props {
  /** Stands beside the chat. */
  readonly document?: InvoiceDocumentState | undefined;
}

function InvoiceChatView({ invoiceId, invoiceInfo, position, initialRoom, onClose, document }: ChatViewProps) {
  const number = String(invoiceId) as InvoiceNumber;
  const { state } = useAppContext();
  const { userData, my_companies, clients, invoices } = state;
  const conversation = useConversation('invoice', number);
  // There are two sources of unread counts: `live` goes into the counts of the tabs, `unread` goes
  // to the panel as it is.
  const { messages, unread: live } = conversation;
  const pins = usePinnedRooms('invoice', number);
  const unread = useUnreadByRoom('invoice', number);
  const team = useTeam();
  const { isWide, measured } = useIsWide(WITH_DOCUMENT);
  // Leaving out the pane does not drop the document: its state lives in the parent, so it is still
  // there when the content gets wide again.
  const shown = isWide ? document : undefined;

  // The loaded document comes before the store's list, which may not hold this invoice. If no
  // client is found through it, name and colour fall back on `invoiceInfo`.
  const invoice = document?.content?.invoice ?? invoices.find((one) => sameId(one.invoice_id, number));
  const client = clients.find(({ id }) => sameId(id, invoice?.to_client_id));
  // With `||` an empty name counts as none, so the head shows its skeleton or "Invoice" instead of
  // a blank.
  const clientName = client?.name || invoiceInfo?.client_name || undefined;
  const color = client?.color || invoiceInfo?.client_color || DEFAULT_CLIENT_COLOR;
  const rooms = useMemo(() => {
    const { companyName } = viewerOf(userData, my_companies);
    return invoiceRooms({ companyName, clientName, team, messages });
  }, [userData, my_companies, clientName, team, messages]);
  const tabs = useTypingInRooms('invoice', number, useRoomCounts(rooms, { live }, partsOf));

  const address = invoicePath(number);
  return (
    <ChatFrame
      name={`Invoice #${number}`}
      position={position}
      isWide={document !== undefined}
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
          <IconButton Icon={ExternalLink} label="Open invoice" onClick={() => window.open(address)} />
        </>
      }
    >
      <div ref={measured} className="flex h-full min-h-0">
        <ChatPanel
          {...pins}
          {...(shown && BESIDE_DOCUMENT)}
          entityType="invoice"
          entityId={number}
          conversation={conversation}
          tabs={tabs}
          unread={unread}
          defaultRoom={initialRoom}
        />
        {shown && (
          <div className="min-w-0 flex-1">
            <InvoicePane document={shown} />
          </div>
        )}
      </div>
    </ChatFrame>
  );
}

/**
 * Each tab counts its own room alone. Being outside the component, the function keeps its identity
 * from render to render.
 */
const partsOf = (room: RoomId) => [String(room)];
