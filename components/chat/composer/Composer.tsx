import { ArrowUp } from 'lucide-react';
import {
  type ClipboardEvent,
  type KeyboardEvent,
  type Ref,
  useCallback,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useSyncExternalStore,
} from 'react';
import { DropHint } from '#components/files/upload/DropHint.tsx';
import { pastedPictures } from '#components/files/upload/pastedPictures.ts';
import { refusalOf } from '#components/files/upload/storing.ts';
import { useFileDrop } from '#components/files/upload/useFileDrop.ts';
import { typedMessage } from '#core/chat/typedMessage.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { hasScreenKeyboard } from '#ui/keyboard/hasScreenKeyboard.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { toastError } from '#ui/toasts/toasts.ts';
import { useChat } from '../chatContext.ts';
import type { ChatPerson, ChatRoom, ShownMessage } from '../chatRoom.ts';
import { useChatViewer } from '../chatViewer.ts';
import type { Conversation } from '../conversation/conversation.ts';
import { emojisOf } from '../rain/emojisOf.ts';
import { isOwnRoom } from '../rooms/isOwnRoom.ts';
import { ClosedRoom } from './ClosedRoom.tsx';
import { ComposerToolbar } from './ComposerToolbar.tsx';
import { editField } from './editField.ts';
import { forgetLost } from './files/lostFiles.ts';
import { LostFiles } from './files/LostFiles.tsx';
import { type PendingFile, pendingFiles } from './files/pendingFiles.ts';
import { PendingFileTiles } from './files/PendingFileTiles.tsx';
import { toAttachment } from './files/toAttachment.ts';
import { continueList, indentLine } from './listKeys.ts';
import { mentionedNames } from './recipients/mentionedNames.ts';
import { recipients } from './recipients/recipients.ts';
import { RecipientsStrip } from './recipients/RecipientsStrip.tsx';
import { ReplyBar } from './ReplyBar.tsx';
import { mentionCandidates } from './suggestions/mentionCandidates.ts';
import { useSuggestions } from './suggestions/useSuggestions.tsx';
import { takeOverDraft } from './takeOverDraft.ts';
import { insert, type Selection, type TextEdit } from './textEdit.ts';
import { TranslationBar } from './TranslationBar.tsx';
import { meantFor, useAddressee } from './useAddressee.ts';
import { draftPlace, endDraft, keepReplyTo, keepText, typedAt, useMessageDraft } from './useMessageDraft.ts';
import { useTranslationOffer } from './useTranslationOffer.ts';
import { noteWriting } from './writing.ts';

/** What the rest of the chat does with the composer. */
export interface ComposerHandle {
  readonly focus: () => void;
  readonly addFiles: (files: Iterable<File>) => void;
  /** Sets the message that is answered next, and takes the focus. */
  readonly replyTo: (message: ShownMessage) => void;
}

interface ComposerProps {
  readonly handle: Ref<ComposerHandle>;
  readonly rooms: readonly ChatRoom[];
  /** The one on show, which gets the message. */
  readonly room: ChatRoom;
  readonly placeholder?: string;
  /** Offered after "@"; everybody in the company when it is empty. */
  readonly mentionableUsers?: readonly ChatPerson[];
  /** Further people whom a message may reach. */
  readonly projectMembers?: readonly ChatPerson[];
  /** Told of every change of the text, and of its end. */
  readonly typing: { readonly startTyping: () => void; readonly stopTyping: () => void };
  readonly send: Conversation['send'];
}

const NOBODY: readonly ChatPerson[] = [];

/**
 * Where messages are written. What is typed stays inside it, so that a key press draws nothing else of the chat. A client
 * must not read what the team said among itself: words, files and the message that they answer belong to their room.
 */
export function Composer(props: ComposerProps) {
  const { entityType, entityId } = useChat();
  const { rooms, room } = props;
  const { roomType } = room;
  const viewer = useChatViewer();
  const isOwn = isOwnRoom(room, rooms, viewer);
  // The client's room has a name until its number is known, which may be while a guest types there.
  const place = draftPlace(entityType, entityId, viewer.isGuest && isOwn ? 'client' : roomType);
  useEffect(() => {
    if (isOwn) void takeOverDraft(place, { type: entityType, id: entityId, room: roomType });
  }, [isOwn, place, entityType, entityId, roomType]);

  const { client, isOthers, isClosed, isShut } = useAddressee(place, room);
  if (isShut) return <ClosedRoom key={place} place={place} isOthers={isOthers} />;
  return <RoomComposer {...props} key={place} place={place} client={client} isClosed={isClosed} />;
}

interface RoomComposerProps extends ComposerProps {
  readonly place: string;
  /** For whom the message is, where the room doesn't tell. */
  readonly client: string | undefined;
  readonly isClosed: boolean;
}

/** The composer of one room. */
function RoomComposer({
  place,
  client,
  isClosed,
  handle,
  rooms,
  room,
  placeholder = `Message ${room.name || 'chat'}...`,
  mentionableUsers = NOBODY,
  projectMembers = NOBODY,
  typing,
  send,
}: RoomComposerProps) {
  const { entityType, viewerId, mentionUsers, rain } = useChat();
  const { text, replyTo } = useMessageDraft(place);
  const { files, isUploading } = useSyncExternalStore(pendingFiles.subscribe, () => pendingFiles.at(place));
  const field = useRef<HTMLTextAreaElement>(null);
  const box = useRef<HTMLDivElement>(null);
  const isEmpty = !text.trim() && files.length === 0;

  const colleagues = useSelect('company_users', (users) => users);
  const people = useMemo(
    () => mentionCandidates(mentionableUsers.length > 0 ? mentionableUsers : colleagues, rooms, room),
    [mentionableUsers, colleagues, rooms, room],
  );
  const reached = useMemo(
    // Direct messages notify everybody in them.
    () => (entityType === 'direct' ? [] : recipients({ entityType, rooms, room, projectMembers, viewerId })),
    [entityType, rooms, room, projectMembers, viewerId],
  );
  const translation = useTranslationOffer(field);
  const write = (typed: string) => {
    noteWriting(place, client);
    keepText(place, typed);
    typing.startTyping();
    translation.follow(typed);
  };
  const suggestions = useSuggestions({ field, box, people, onWrite: write });

  // The browser's undo would go back letter by letter if React wrote each one into the field again.
  useLayoutEffect(() => {
    if (!suggestions.isSearching && field.current!.value !== text) field.current!.value = text;
  }, [text, suggestions.isSearching]);

  const edit = useCallback((make: (typed: string, selection: Selection) => TextEdit | undefined) => {
    const { value, selectionStart: start, selectionEnd: end } = field.current!;
    const change = make(value, { start, end });
    if (change) editField(field.current!, change);
    return change !== undefined;
  }, []);
  const addFiles = useCallback(
    (added: Iterable<File>) => {
      pendingFiles.add(place, added);
      if (!hasScreenKeyboard()) field.current?.focus(); // Enter sends them, and opens no file chooser again
    },
    [place],
  );
  const { isDraggedOver, dropProps } = useFileDrop(addFiles);
  const removeFile = useCallback(
    (file: PendingFile) => {
      pendingFiles.remove(place, file);
      field.current?.focus(); // the button that was pressed goes with the file
    },
    [place],
  );
  const mention = useCallback(
    (name: string) =>
      edit((typed, selection) => {
        const isInWord = /\S$/.test(typed.slice(0, selection.start));
        return insert(selection, `${isInWord ? ' ' : ''}@${name} `);
      }),
    [edit],
  );
  const cancelReply = useCallback(() => {
    keepReplyTo(place, undefined);
    field.current?.focus();
  }, [place]);

  useImperativeHandle(handle, () => ({
    focus: () => field.current?.focus(),
    addFiles,
    replyTo: (message) => {
      keepReplyTo(place, message);
      field.current?.focus();
    },
  }));

  /** From here on the conversation shows what it is given, and keeps it until the server has it. */
  function handOver(sent: readonly PendingFile[]) {
    noteWriting(place, client); // the next message may follow at once, or have begun
    const now = typedAt(place);
    // While the files were on their way, the next message may have been begun behind this one.
    const [written, next] = now.startsWith(text) ? [text, now.slice(text.length).trimStart()] : [now, ''];
    const message = typedMessage(written.trim(), mentionUsers);
    const [first, ...others] = sent.map(({ stored, file }) => toAttachment(stored!, file));
    rain(emojisOf(message));
    const about = { replyTo, details: meantFor(client) };
    if (first) void send({ text: message || first.name!, ...about, attachments: [first] }, room.roomType);
    else if (message) void send({ text: message, ...about }, room.roomType);
    for (const file of others) void send({ text: file.name!, ...about, attachments: [file] }, room.roomType);
    pendingFiles.remove(place, ...sent);
    forgetLost(place);
    if (pendingFiles.at(place).files.length === 0) endDraft(place, now, replyTo);
    else keepText(place, ''); // the files that are left answer the same message
    if (next) keepText(place, next);
    suggestions.end(); // they were for a place in the former text
    translation.end();
  }

  async function submit() {
    if (isEmpty || isUploading || isClosed) return;
    typing.stopTyping();
    suggestions.end();
    if (files.length === 0) handOver([]);
    else if (await pendingFiles.upload(place)) {
      const { files: uploaded } = pendingFiles.at(place);
      for (const { hasFailed } of uploaded) {
        if (hasFailed) toastError("One file couldn't be attached — upload server returned no path.");
      }
      handOver(uploaded.filter(({ stored }) => stored));
    } else {
      const refusal = refusalOf(pendingFiles.at(place).files.map(({ file }) => file));
      toastError(refusal ?? "Couldn't upload that file. Try again or drag a different one in.");
    }
    setTimeout(() => {
      const now = document.activeElement;
      if (now === document.body || box.current?.contains(now)) field.current?.focus(); // the button is off by then
    }, 50);
  }

  const onKeyDown = (event: KeyboardEvent) => {
    if (isComposing(event.nativeEvent)) return;
    const { key, shiftKey } = event;
    const isDone =
      suggestions.onKeyDown(event) ||
      (key === 'Tab' && edit((typed, selection) => indentLine(typed, selection, shiftKey))) ||
      (key === 'Enter' && !shiftKey && edit(continueList));
    if (!isDone && key === 'Enter' && !shiftKey && !isClosed) {
      if (!event.repeat) void submit(); // a key that is still held from a choice sends nothing
    } else if (!isDone) return;
    event.preventDefault();
  };

  const onPaste = (event: ClipboardEvent) => {
    const pictures = pastedPictures(event.clipboardData);
    if (pictures.length === 0) return;
    event.preventDefault();
    addFiles(pictures);
  };

  return (
    <div className="flex-none px-4 pt-1 pb-2.5">
      {replyTo && <ReplyBar message={replyTo} onCancel={cancelReply} />}
      <div
        ref={box}
        role="presentation"
        className="relative rounded-[10px] bg-surface outline -outline-offset-1 outline-field focus-within:shadow-[0_0_0_4px_var(--tlm-primary-tint)] focus-within:outline-2 focus-within:outline-primary-ink"
        {...dropProps}
      >
        <PendingFileTiles files={files} isUploading={isUploading} onRemove={removeFile} />
        <LostFiles place={place} className="pt-1.5 pr-1.5 pl-3" onDismiss={() => field.current?.focus()} />
        <div className="flex flex-wrap items-center justify-between py-1.5 pr-2.5 pl-1.5">
          <ComposerToolbar
            isUploading={isUploading}
            people={people}
            onFiles={addFiles}
            onMention={mention}
            onEdit={edit}
          />
          <RecipientsStrip
            people={reached}
            mentioned={mentionedNames(text, people).join('\n')}
            disabled={isUploading}
            onMention={mention}
          />
        </div>
        {translation.offer && <TranslationBar {...translation.offer} />}
        <div className="flex items-end gap-2 pt-1 pr-1.5 pb-1.5 pl-3">
          <textarea
            ref={field}
            rows={2}
            dir="auto"
            className="tlm-scrollbar field-sizing-content max-h-45 min-h-15 min-w-0 flex-1 resize-none bg-transparent py-1 outline-none placeholder:truncate placeholder:text-ink-3"
            placeholder={placeholder}
            aria-label={placeholder}
            onChange={({ target, nativeEvent }) => {
              write(target.value);
              suggestions.follow(target, (nativeEvent as InputEvent).isComposing);
            }}
            onCompositionEnd={({ currentTarget }) => suggestions.follow(currentTarget, false)}
            onPointerDown={suggestions.onPress}
            onSelect={suggestions.onSelect}
            onBlur={suggestions.onBlur}
            onKeyDown={onKeyDown}
            onPaste={onPaste}
          />
          <button
            type="button"
            className="tlm-btn btn-primary btn-icon"
            aria-label="Send"
            aria-busy={isUploading}
            disabled={isEmpty || isUploading || isClosed}
            onClick={submit}
          >
            {isUploading ? <Spinner size="sm" /> : <ArrowUp className="tlm-i" />}
          </button>
        </div>
        {suggestions.list}
        {isDraggedOver && <DropHint className="inset-0 z-1" />}
      </div>
      <p className="mt-1.5 text-11 text-ink-3">@name to mention • :project or PROJECT: to link tasks</p>
    </div>
  );
}
