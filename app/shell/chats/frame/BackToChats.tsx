import { ArrowLeft } from 'lucide-react';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { CountBadge } from './CountBadge.tsx';

interface BackToChatsProps {
  readonly onClose: () => void;
}

/** Goes back from an open chat to their list, at the edge of which it stands, and counts what is unread there. */
export function BackToChatsTab({ onClose, zIndex }: BackToChatsProps & { readonly zIndex: number }) {
  return (
    <HoverTooltip text="Back to chats" className="tlm-back-tab" style={{ zIndex }}>
      <button type="button" onClick={onClose}>
        Chats
        <Unread turn="90deg" />
      </button>
    </HoverTooltip>
  );
}

/** The same in the head of a chat that covers the list. */
export function BackToChatsButton({ onClose }: BackToChatsProps) {
  const unread = useSelect('unreadNumMessages', (count) => count);
  return (
    <HoverTooltip text="Back to chats" className="-ml-2 inline-flex flex-none">
      <button
        type="button"
        className="tlm-btn btn-ghost px-2"
        aria-label={unread > 0 ? `Back to chat list, ${unread} unread` : 'Back to chat list'}
        onClick={onClose}
      >
        <ArrowLeft className="tlm-i" />
        Chats
        <Unread />
      </button>
    </HoverTooltip>
  );
}

function Unread({ turn }: { readonly turn?: string }) {
  const unread = useSelect('unreadNumMessages', (count) => count);
  if (!unread) return null;
  const style = { margin: 0, color: 'var(--color-white)', backgroundColor: 'var(--tlm-danger)' };
  return <CountBadge str={unread} style={turn ? { ...style, writingMode: 'horizontal-tb', rotate: turn } : style} />;
}
