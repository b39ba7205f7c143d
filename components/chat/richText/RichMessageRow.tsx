/*
 * Draws one row of a chat with formatted messages and what its author can do with it. The row
 * first sorts out activities and deleted messages; the rest go to `RichMessage`, which builds one
 * list of steps for both the toolbar and the menu at the pointer. Editing and deleting open boxes
 * tied to the message's id, and `Content` draws files, text and link cards. What is allowed comes
 * from the rich chat context, the viewer and the conversation from the shared one.
 */
import { Pencil, Trash2 } from 'lucide-react';
import { memo, type MouseEvent, useMemo, useState } from 'react';
import { isFormatted } from '#core/lib/isFormatted.ts';
import { sameId } from '#core/lib/sameId.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { useChat } from '../chatContext.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { ActivityMessage } from '../message/activity/ActivityMessage.tsx';
import { DeletedMessage } from '../message/DeletedMessage.tsx';
import { DeleteQuestion } from '../message/DeleteQuestion.tsx';
import { EditBox } from '../message/edit/EditBox.tsx';
import { UnsavedEdit } from '../message/edit/UnsavedEdit.tsx';
import { filesOfMessage } from '../message/files/filesOfMessage.ts';
import { isFileMessage } from '../message/files/isFileMessage.ts';
import { MessageFiles } from '../message/files/MessageFiles.tsx';
import type { MessageRowProps } from '../message/MessageRow.tsx';
import { NotSent } from '../message/NotSent.tsx';
import { PointableMessage } from '../message/PointableMessage.tsx';
import { useMessageBox } from '../message/useMessageBox.ts';
import { useToggleCheckbox } from '../message/useToggleCheckbox.ts';
import { MessageText } from '../text/MessageText.tsx';
import { LinkCards } from './LinkCards.tsx';
import { MessageMenu } from './MessageMenu.tsx';
import { liftPictures } from './pictures.ts';
import { useRichChat } from './richChatContext.ts';
import { isUpdate } from './shownMessages.ts';

/** A message of a chat whose messages are formatted texts. */
export const RichMessageRow = memo(function RichMessageRow({ message, startsGroup, isLast = false }: MessageRowProps) {
  // Asked before deletion, so an update or system message that is marked as deleted still shows as
  // an activity.
  if (isUpdate(message) || message.type === 'system') return <ActivityMessage message={message} isLast={isLast} />;
  // Either mark is enough.
  if (message.deleted_at || message.is_deleted) {
    return <DeletedMessage message={message} startsGroup={startsGroup} isLast={isLast} />;
  }
  // A component of its own, so the hooks for editing, deleting and the menu run just for messages
  // that can use them.
  return <RichMessage message={message} startsGroup={startsGroup} isLast={isLast} />;
});

interface RichMessageProps extends Pick<MessageRowProps, 'message' | 'startsGroup'> {
  readonly isLast: boolean;
}

function RichMessage({ message, startsGroup, isLast }: RichMessageProps) {
  const { viewerId, conversation } = useChat();
  const { canEdit, canDelete } = useRichChat();
  const { id, delivery } = message;
  const edit = useMessageBox('edit', id);
  const deletion = useMessageBox('deletion', id);
  // Where the menu was asked for, in the window; undefined means that it is closed.
  const [pointer, setPointer] = useState<{ readonly x: number; readonly y: number }>();

  // A message with a `delivery` state doesn't count as own here and gets no steps. If it was not
  // sent, it offers to retry or discard instead.
  const isOwn = sameId(message.company_user_id, viewerId) && !delivery;
  // A file message can be deleted but not edited. With both rights, one's own text gives Edit and
  // Delete, one's own file just Delete, and another person's message nothing.
  const steps = [
    { label: 'Edit', Icon: Pencil, onClick: edit.open, isOffered: canEdit && !isFileMessage(message) },
    { label: 'Delete', Icon: Trash2, onClick: deletion.open, isOffered: canDelete },
  ].filter(({ isOffered }) => isOwn && isOffered);

  const openMenu = (event: MouseEvent<HTMLElement>) => {
    // `closest` also looks at the parents, so a click on bold text inside a link counts as the
    // link. Links, pictures and fields keep the browser's menu, for copying or opening.
    const isForBrowser = (event.target as Element).closest('a, img, input, textarea, [contenteditable="true"]');
    // Without steps the menu would be empty, so the browser's own comes instead.
    if (edit.isOpen || steps.length === 0 || isForBrowser) return;
    // Only after the checks, as this is what keeps the browser's menu away.
    event.preventDefault();
    // Window coordinates, which is what the menu's made-up anchor has to return.
    setPointer({ x: event.clientX, y: event.clientY });
  };
  return (
    <PointableMessage
      message={message}
      startsGroup={startsGroup}
      isLast={isLast}
      onContextMenu={openMenu}
      actions={
        steps.length > 0 && (
          <div className="tlm-message-rail">
            <div role="toolbar" aria-label="Message" className="tlm-message-actions">
              {steps.map(({ label, Icon, onClick }) => (
                <IconButton key={label} Icon={Icon} label={label} onClick={onClick} />
              ))}
            </div>
          </div>
        )
      }
    >
      {edit.isOpen ? (
        <EditBox message={message} enterSaves={false} onClose={edit.close} />
      ) : (
        <Content message={message} />
      )}
      {isOwn && canEdit && !edit.isOpen && <UnsavedEdit id={id} onContinue={edit.open} />}
      {delivery === 'not sent' && (
        <NotSent onRetry={() => void conversation.resend(id)} onDelete={() => conversation.discard(id)} />
      )}
      {deletion.isOpen && <DeleteQuestion id={id} onClose={deletion.close} />}
      {pointer && <MessageMenu at={pointer} steps={steps} onClose={() => setPointer(undefined)} />}
    </PointableMessage>
  );
}

function Content({ message }: { readonly message: ShownMessage }) {
  const { canEdit } = useRichChat();
  // Files and text are both drawn from this one result, while the questions about the kind of
  // message go to the message itself.
  const shown = useMemo(() => liftPictures(message), [message]);
  const { metadata, edited_at, delivery } = message;
  // Gets the message itself and not `shown`, whose text has been changed for display.
  const onToggle = useToggleCheckbox(message);
  return (
    <>
      <MessageFiles files={filesOfMessage(shown)} isViewed />
      {!isFileMessage(message) && (
        <MessageText
          text={shown.message}
          isFormatted={isFormatted(message)} // what is left beside its pictures may begin without a tag
          isEdited={Boolean(edited_at)}
          onToggleCheckbox={canEdit && !delivery ? onToggle : undefined}
        />
      )}
      <LinkCards metadata={metadata} />
    </>
  );
}
