/*
 * Draws the row of buttons over a written message and decides which of them this viewer gets, from
 * who wrote the message, the kind of chat and what the conversation supports. Reacting, reporting,
 * editing and deleting each have a box keyed by the message id. The buttons here open or toggle
 * those boxes, and of their contents only the reaction picker is drawn here. Replying, translating
 * and capturing a commitment act directly, without a box.
 */
import { Flag, Handshake, Languages, Pencil, Reply, SmilePlus, Trash2 } from 'lucide-react';
import { useRef, useState } from 'react';
import { useHasCommitments } from '#core/commitments/useHasCommitments.ts';
import { sameId } from '#core/lib/sameId.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { useChat } from '../chatContext.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { captureCommitment } from './captureCommitment.ts';
import { isBlank } from './isBlank.ts';
import { ReactionPicker } from './reactions/ReactionPicker.tsx';
import { useReact } from './reactions/useReact.ts';
import { useTranslation } from './translation/useTranslation.ts';
import { useMessageBox } from './useMessageBox.ts';

/** What can be done with a message that somebody wrote. */
export function ActionBar({ message }: { readonly message: ShownMessage }) {
  const { entityType, viewerId, conversation, replyTo } = useChat();
  const { id } = message;
  const reactions = useMessageBox('reactions', id);
  const report = useMessageBox('report', id);
  const edit = useMessageBox('edit', id);
  const deletion = useMessageBox('deletion', id);
  const { language, toggle: toggleTranslation } = useTranslation(message);
  const react = useReact(id);
  // Kept in state and not in a ref, because setting it draws the component again, so the picker
  // receives the mounted element as its anchor and not null.
  const [bar, setBar] = useState<HTMLDivElement | null>(null);
  const reactButton = useRef<HTMLButtonElement>(null);
  const isOwn = sameId(message.company_user_id, viewerId);
  // The hook stands first in the chain so that it runs at every render. Behind `!isOwn` it could
  // be skipped, which would break React's order of hooks. A project message never offers the
  // capture, even with the feature on.
  const canCapture = useHasCommitments() && !isOwn && (entityType === 'task' || entityType === 'direct');

  return (
    <div className="tlm-message-rail">
      <div ref={setBar} role="toolbar" aria-label="Message" className="tlm-message-actions">
        {conversation.react && (
          <IconButton
            ref={reactButton}
            Icon={SmilePlus}
            label="React"
            aria-expanded={reactions.isOpen}
            onClick={reactions.toggle}
          />
        )}
        {reactions.isOpen && (
          <ReactionPicker
            button={reactButton}
            anchor={bar}
            onClose={reactions.close}
            onPick={(emoji) => {
              // Picking an emoji also ends the picking: the box is closed right after the reaction
              // is handed on, without waiting for an outcome.
              react(emoji);
              reactions.close();
            }}
          />
        )}
        {canCapture && (
          <IconButton
            Icon={Handshake}
            label="Capture as commitment"
            style={{ color: '#9163D1' }}
            onClick={() => void captureCommitment(entityType, id)}
          />
        )}
        {!isBlank(message.message) && (
          <IconButton Icon={Languages} label={`Translate to ${language}`} onClick={toggleTranslation} />
        )}
        <IconButton Icon={Reply} label="Reply" onClick={() => replyTo(message)} />
        {message.is_bot && <IconButton Icon={Flag} label="Report this reply" onClick={report.toggle} />}
        {isOwn && <IconButton Icon={Pencil} label="Edit" onClick={edit.open} />}
        {isOwn && <IconButton Icon={Trash2} label="Delete" onClick={deletion.open} />}
      </div>
    </div>
  );
}
