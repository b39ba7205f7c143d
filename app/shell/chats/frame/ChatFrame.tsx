import { X } from 'lucide-react';
import { type ReactNode, useLayoutEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import type { CurrentView } from '#core/store/state.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { BackdropLevel } from '#ui/overlay/Backdrop.tsx';
import { FocusGuard } from '#ui/overlay/FocusGuard.tsx';
import { leaveField } from '#ui/overlay/leaveField.ts';
import { rememberOpener } from '#ui/overlay/openers.ts';
import { useOverlayZ } from '#ui/overlay/overlayStack.ts';
import { useDialogFocus } from '#ui/overlay/useDialogFocus.ts';
import { useEscape } from '#ui/overlay/useEscape.ts';
import { useCoversPage } from '../../drawers/useCoversPage.ts';
import { BackToChatsButton, BackToChatsTab } from './BackToChats.tsx';

interface ChatFrameProps {
  /** Read out when the chat opens. */
  readonly name: string;
  /** Beside the list of chats, or alone over the page. */
  readonly position: CurrentView['position'];
  /** What its head says besides the ways out. Without it, `children` bring a head of their own. */
  readonly head?: ReactNode;
  /** Room for more than the chat. */
  readonly isWide?: boolean;
  readonly onClose: () => void;
  readonly children: ReactNode;
}

interface ChatHeadProps extends Pick<ChatFrameProps, 'onClose' | 'children'> {
  /** The tab at the edge of the list stands beside it. */
  readonly hasTab?: boolean;
  /** The chat covers the list that it was opened from. */
  readonly leadsBack: boolean;
}

/** The top of a chat: what it is, and the way out. */
export function ChatHead({ hasTab = false, leadsBack, onClose, children }: ChatHeadProps) {
  return (
    <div className={`tlm-drawer-head border-b border-line ${hasTab ? 'pl-8' : ''}`}>
      {leadsBack && <BackToChatsButton onClose={onClose} />}
      <div className="flex min-w-0 flex-1 items-center gap-2">{children}</div>
      {!leadsBack && <IconButton Icon={X} label="Close chat" onClick={onClose} />}
    </div>
  );
}

/** An open chat, above the page and the drawers. On a small window it covers them as a dialog. */
export function ChatFrame(props: ChatFrameProps) {
  // A drawer that opens together with the chat takes its level as it is mounted; the chat has to lie above it.
  const [isMounted, setIsMounted] = useState(false);
  // oxlint-disable-next-line react/set-state-in-effect -- see above
  useLayoutEffect(() => setIsMounted(true), []);
  return isMounted && createPortal(<Frame {...props} />, document.body);
}

function Frame({ name, position, head, isWide = false, onClose, children }: ChatFrameProps) {
  const level = useOverlayZ();
  const isNarrow = useCoversPage();
  const isAttached = position === 'attached';
  const [opener] = useState(() => document.activeElement); // read before a field inside takes the focus by itself
  // Opened from a dialog, such as the search, it covers that as the next dialog.
  const [isAboveDialog] = useState(() => !isAttached && Boolean(opener?.closest('[aria-modal="true"]')));
  const isModal = isNarrow || isAboveDialog;
  const { panel, focusFirst } = useDialogFocus(false);
  useLayoutEffect(() => rememberOpener(panel.current!, opener), [panel, opener]);
  useEscape(() => leaveField(panel.current!) || onClose(), level);

  return (
    <>
      {!isNarrow && (
        <div
          role="presentation"
          className={`tlm-chat-shade ${isAboveDialog ? 'is-above-dialog' : ''}`}
          style={{ zIndex: level - 1 }}
          onClick={onClose}
        />
      )}
      {isModal && <FocusGuard onFocus={() => focusFirst('backwards')} />}
      <div
        ref={panel}
        role="dialog"
        aria-modal={isModal || undefined}
        aria-label={name}
        tabIndex={-1}
        className={`tlm-chat is-${position} ${isWide ? 'is-wide' : ''} ${isAboveDialog ? 'is-above-dialog' : ''}`}
        style={{ zIndex: level }}
      >
        {head && (
          <ChatHead hasTab={isAttached && !isModal} leadsBack={isAttached && isModal} onClose={onClose}>
            {head}
          </ChatHead>
        )}
        {/* The tab at the edge of the list must not lie on the messages. */}
        <div className={`min-h-0 flex-1 ${!isAttached || isModal ? '' : isWide ? 'pl-4' : 'tlm-beside-tab'}`}>
          <BackdropLevel value={level}>{children}</BackdropLevel>
        </div>
      </div>
      {isAttached && !isModal && <BackToChatsTab onClose={onClose} zIndex={level + 1} />}
      {isModal && <FocusGuard onFocus={() => focusFirst('forwards')} />}
    </>
  );
}
