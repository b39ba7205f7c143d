/*
 * Puts a written message together inside the frame that reveals its actions: the quote it answers,
 * its content or the edit box in its place, then whatever boxes are open, the reactions and the
 * readers. Which boxes are open is kept by useMessageBox under a kind and the message id, so that
 * other components can ask about the same box. A message with a delivery state gets neither
 * actions nor a reminder of an unsaved edit.
 */
import { isFormatted } from '#core/lib/isFormatted.ts';
import { sameId } from '#core/lib/sameId.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import type { ReadReceipt } from '#core/records/chat.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useChat } from '../chatContext.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { SeenByAvatars } from '../receipts/SeenByAvatars.tsx';
import { MessageText } from '../text/MessageText.tsx';
import { ActionBar } from './ActionBar.tsx';
import { DeleteQuestion } from './DeleteQuestion.tsx';
import { EditBox } from './edit/EditBox.tsx';
import { UnsavedEdit } from './edit/UnsavedEdit.tsx';
import { filesOfMessage } from './files/filesOfMessage.ts';
import { isFileMessage } from './files/isFileMessage.ts';
import { MessageFiles } from './files/MessageFiles.tsx';
import { NotSent } from './NotSent.tsx';
import { PointableMessage } from './PointableMessage.tsx';
import { ReactionBar } from './reactions/ReactionBar.tsx';
import { ReplyQuote } from './ReplyQuote.tsx';
import { ReportBox } from './ReportBox.tsx';
import { TranslationText } from './translation/TranslationText.tsx';
import { useMessageBox } from './useMessageBox.ts';
import { useToggleCheckbox } from './useToggleCheckbox.ts';

interface WrittenMessageProps {
  readonly message: ShownMessage;
  readonly startsGroup: boolean;
  readonly isLast: boolean;
  readonly seenBy: readonly ReadReceipt[];
}

/** A message that a person or a bot wrote, with all that can be done with it. */
export function WrittenMessage({ message, startsGroup, isLast, seenBy }: WrittenMessageProps) {
  const { viewerId, conversation } = useChat();
  const { id, reply_to, delivery } = message;
  // PointableMessage asks for this same 'edit' box to hide the actions during an edit, so the kind
  // and the id must agree in both places.
  const edit = useMessageBox('edit', id);
  const report = useMessageBox('report', id);
  const deletion = useMessageBox('deletion', id);
  // Decides whether a reminder of an unsaved edit may show, as that concerns the writer alone.
  const isOwn = sameId(message.company_user_id, viewerId);
  return (
    <PointableMessage
      message={message}
      startsGroup={startsGroup}
      isLast={isLast}
      actions={<ActionBar message={message} />}
    >
      {reply_to && <ReplyQuote parent={reply_to} />}
      {edit.isOpen ? <EditBox message={message} onClose={edit.close} /> : <Content message={message} />}
      {isOwn && !edit.isOpen && !delivery && <UnsavedEdit id={id} onContinue={edit.open} />}
      {report.isOpen && <ReportBox id={id} onClose={report.close} />}
      {deletion.isOpen && <DeleteQuestion id={id} onClose={deletion.close} />}
      {delivery === 'not sent' && (
        <NotSent onRetry={() => void conversation.resend(id)} onDelete={() => conversation.discard(id)} />
      )}
      <ReactionBar message={message} />
      {seenBy.length > 0 && (
        <div className="tlm-message-readers">
          <SeenByAvatars seenBy={seenBy} />
        </div>
      )}
    </PointableMessage>
  );
}

/**
 * Stands apart from WrittenMessage so that its hooks run just while the content is shown; opening
 * the edit box unmounts it.
 */
function Content({ message }: { readonly message: ShownMessage }) {
  const { message: text, company_user_id, edited_at, delivery } = message;
  // The time zone of the writer, not of the viewer. It stays undefined for a writer who is not
  // among the company's users.
  const zone = useSelect(
    'company_users',
    (people) => people.find((user) => sameId(user.id, company_user_id))?.timezone,
  );
  const files = filesOfMessage(message);
  // A file message whose text merely repeats the file's name shows the file alone: ' plan.pdf '
  // beside a file 'plan.pdf' is hidden, 'see plan.pdf' is not. The first file is read after
  // isFileMessage has agreed, and the assertion relies on that order.
  const isFileName = isFileMessage(message) && files[0]!.name === withoutDirectionMarks(text).trim();
  // Called whatever the delivery state, as a hook must be; the handler is withheld below while the
  // message has one, so its checkboxes get nothing to call.
  const onToggle = useToggleCheckbox(message);
  return (
    <>
      <MessageFiles files={files} />
      {!isFileName && (
        <MessageText
          text={text}
          isFormatted={isFormatted(message)}
          zone={zone}
          isEdited={Boolean(edited_at)}
          onToggleCheckbox={delivery ? undefined : onToggle}
        />
      )}
      <TranslationText message={message} />
    </>
  );
}
