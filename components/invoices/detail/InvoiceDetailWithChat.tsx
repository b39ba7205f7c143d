/*
 * Lays out an invoice's document and its chat side by side where the measured width allows it, and
 * otherwise one at a time, with tabs below. The document's state is held here and handed to the
 * pane, while the chat gets just the number. Out of view, the pane is hidden but stays mounted,
 * whereas the chat is unmounted and mounts anew when its tab is chosen.
 */
import { FileText, MessageSquare } from 'lucide-react';
import { useState } from 'react';
import type { Invoice, InvoiceNumber } from '#core/records/invoice.ts';
import { useIsWide } from '#ui/hooks/useIsWide.ts';
import { PaneTabs } from '#ui/PaneTabs.tsx';
import { useInvoiceDocument } from '../document/useInvoiceDocument.ts';
import { InvoiceChat } from './InvoiceChat.tsx';
import { InvoicePane } from './InvoicePane.tsx';

const TABS = [
  { tab: 'invoice', label: 'Invoice', Icon: FileText },
  { tab: 'chat', label: 'Chat', Icon: MessageSquare },
] as const;

/** Pixels, with 804 for the document. */
const WITH_CHAT = 1124;

interface InvoiceDetailProps {
  readonly number: InvoiceNumber;
  readonly onUpdateItem?: (invoice: Invoice) => void;
  readonly onDeleteItem?: (id: Invoice['id']) => void;
}

/** An invoice beside its chat. It fills its host, which is a window or a dialog. */
export function InvoiceDetailWithChat(props: InvoiceDetailProps) {
  // The key mounts everything anew for another number, so the tab starts at the invoice again and
  // no component state carries over.
  return <OpenDetail key={props.number} {...props} />;
}

function OpenDetail({ number, ...listeners }: InvoiceDetailProps) {
  const document = useInvoiceDocument({ number }, listeners);
  const { isWide, measured } = useIsWide(WITH_CHAT);
  const [tab, setTab] = useState<(typeof TABS)[number]['tab']>('invoice');
  // Once the document is refused, chat and tabs go, and the pane shows whichever tab was chosen.
  const hasChat = !document.isRefused;
  // A wide host shows both; the choice is kept for when it narrows.
  const shows = (one: typeof tab) => isWide || tab === one;
  return (
    <div ref={measured} className="flex h-full min-h-0 flex-col bg-surface print:block print:h-auto">
      <div className="flex min-h-0 flex-1 print:block">
        {/* Stays, with what was typed in it. */}
        <div
          hidden={hasChat && !shows('invoice')}
          className={hasChat && isWide ? 'w-[804px] flex-none print:w-auto' : 'min-w-0 flex-1'}
        >
          <InvoicePane document={document} />
        </div>
        {hasChat && shows('chat') && (
          <section aria-label="Chat" className={`no-print min-w-0 flex-1 ${isWide ? 'border-l border-line' : ''}`}>
            <InvoiceChat number={number} />
          </section>
        )}
      </div>
      {hasChat && !isWide && <PaneTabs tabs={TABS} shown={tab} onChoose={setTab} />}
    </div>
  );
}
