/*
 * Lets a person write a formatted message with files and sends both. Text, files and lost files
 * are kept outside the component under a `place`, one for each room of a chat, so they outlast a
 * change of room. `send` checks whether the message may leave, settles the room, takes the text
 * out of the draft and leaves the delivery to `deliver`; only then does it clear the server's
 * draft, raise the count and look for people mentioned but not assigned. A refused message returns
 * as the beginning of the text, which is why several steps cut by length.
 */
import { ArrowUp } from 'lucide-react';
import { type Ref, useContext, useImperativeHandle, useRef, useState, useSyncExternalStore } from 'react';
import { RichTextEditor } from '#components/editor/RichTextEditor.tsx';
import { refusalOf } from '#components/files/upload/storing.ts';
import { stripPendingInlineImages } from '#core/lib/html.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { askToChoose } from '#ui/dialogs/askToChoose.tsx';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { formatShortcutKeys } from '#ui/keyboard/formatShortcutKeys.ts';
import { hasScreenKeyboard } from '#ui/keyboard/hasScreenKeyboard.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { toastError } from '#ui/toasts/toasts.ts';
import type { ChatRoom } from '../chatRoom.ts';
import { useChatViewer } from '../chatViewer.ts';
import { ClosedRoom } from '../composer/ClosedRoom.tsx';
import { forgetLost } from '../composer/files/lostFiles.ts';
import { LostFiles } from '../composer/files/LostFiles.tsx';
import { type PendingFile, pendingFiles } from '../composer/files/pendingFiles.ts';
import { PendingFileTiles } from '../composer/files/PendingFileTiles.tsx';
import { useAddressee } from '../composer/useAddressee.ts';
import { noteWriting } from '../composer/writing.ts';
import { openOutbox } from '../conversation/outbox.ts';
import { isBlank } from '../message/isBlank.ts';
import { NotSent } from '../message/NotSent.tsx';
import { isOwnRoom } from '../rooms/isOwnRoom.ts';
import { deliver } from './deliver.ts';
import { mentionedOutsiders, roomOfGuests } from './mentions.ts';
import { offerToAssign } from './offerToAssign.ts';
import { OutsidersQuestion } from './OutsidersQuestion.tsx';
import type { RichChatPanelProps, SentFile } from './richChatProps.ts';
import { beginSending, isFromServer, richDraftPlace, type SentText, takeText } from './richDrafts.ts';
import { useOnceLoaded } from './useOnceLoaded.ts';
import { useRichDraft } from './useRichDraft.ts';
import { useServerDraft } from './useServerDraft.ts';

/**
 * What the panel may do from outside: focus after a tab was chosen, and add files dropped anywhere
 * on the chat.
 */
export interface RichComposerHandle {
  readonly focus: () => void;
  readonly addFiles: (files: Iterable<File>) => void;
}

interface RichComposerProps extends RichChatPanelProps {
  readonly handle: Ref<RichComposerHandle>;
  readonly rooms: readonly ChatRoom[];
  /** The one on show. */
  readonly room: ChatRoom;
  /** The viewer can go from room to room, so it is named. */
  readonly hasTabs: boolean;
  readonly typing: { readonly startTyping: () => void; readonly stopTyping: () => void };
  /** Called when a message leaves. */
  readonly onSend: () => void;
}

/**
 * One shared list as the default, since a new `[]` on each render would look like a change to
 * whatever compares it.
 */
const NONE: readonly never[] = [];

/** Where formatted messages are written, with what goes with them. Each room has its own text and files. */
export function RichComposer({ handle, rooms, room, hasTabs, typing, onSend, ...chat }: RichComposerProps) {
  const { chatType = 'task', taskId, fetchLoading = false, mentionUsers = NONE, guestUserIds = NONE } = chat;
  const store = useContext(StoreContext)!;
  const placeOf = ({ roomType }: ChatRoom) => richDraftPlace(chatType, taskId, roomType);
  const place = placeOf(room);
  // `isShut` replaces the whole composer further down, while `isClosed` leaves it on show and only
  // stops sending.
  const { client, isOthers, isClosed, isShut } = useAddressee(place, room);
  const viewer = useChatViewer();
  // The server knows no rooms: what it has of a task is what was written to the person's own company.
  const isOwn = isOwnRoom(room, rooms, viewer);
  const { loaded, ...draft } = useServerDraft(chat);
  const serverDraft = isOwn ? loaded : '';
  const { text, revision, refused, onType } = useRichDraft(
    place,
    serverDraft,
    (id) => openOutbox(chatType, taskId).get(id) !== undefined,
  );
  // React compares what `at` returns between renders, so it has to be the same list as long as
  // nothing has changed.
  const { files, isUploading } = useSyncExternalStore(pendingFiles.subscribe, () => pendingFiles.at(place));
  // A count and not a flag, as pictures may upload side by side: two begun and one done leaves 1,
  // and sending still waits.
  const [runningPictures, setRunningPictures] = useState(0);
  /** Whom the last message mentioned. */
  const [outsiders, setOutsiders] = useState<readonly CompanyUser[]>(NONE);
  // Holds back a second send while the first is waiting for its room.
  const [isAsking, setIsAsking] = useState(false);
  const box = useRef<HTMLDivElement>(null);
  const chooser = useRef<HTMLInputElement>(null);
  const isBusy = runningPictures > 0;
  const { isAwaited, runOnceLoaded } = useOnceLoaded(fetchLoading, `${place} ${text}`, () => void send(text, files));
  // Files alone make a message, so the button works without text.
  const isEmpty = isBlank(text) && files.length === 0;

  // Searches the box on each call, since the editable element belongs to the editor. If there is
  // none, nothing happens.
  const focus = () => box.current?.querySelector<HTMLElement>('[contenteditable="true"], textarea')?.focus();
  const addFiles = (added: Iterable<File>) => {
    // The files have to be in the place before `upload` is called for it. They upload right away,
    // without waiting for the message.
    pendingFiles.add(place, added);
    void pendingFiles.upload(place);
    if (!hasScreenKeyboard()) focus(); // or Enter would open the file chooser again
  };
  // Without a dependency list the handle is renewed on each render. Otherwise files dropped after
  // a change of room would go to the place of the former one.
  useImperativeHandle(handle, () => ({ focus, addFiles }));

  // A message that waits for its files may leave long after this was drawn.
  const callbacks = {
    onCreateTextMessage: useSteadyCallback(chat.onCreateTextMessage),
    onCreateFileMessage: useSteadyCallback(chat.onCreateFileMessage),
    onUploadFiles: useSteadyCallback((sent: readonly SentFile[]) => chat.onUploadFiles?.(sent)),
  };

  /** The answer to a message may be lost, and the message be there. */
  const hasArrived = ({ id }: SentText) =>
    rooms.some(({ messages }) => messages.some((message) => sameId(message.id, id)));

  /** Sends `html`, which the composer begins with, and keeps the rest. */
  async function send(html: string, sentFiles: readonly PendingFile[]) {
    // A refused message that is in the chat after all is only cut from the text, or it would be
    // sent twice. With '<p>a</p>' refused and '<p>a</p><p>b</p>' written, the first 8 characters
    // go and '<p>b</p>' stays.
    if (refused?.html === html && hasArrived(refused)) {
      onType(text.slice(html.length));
      return;
    }
    // Guards the Enter key and the retry as well, which don't pass the button's `disabled`.
    if (isClosed || isBusy || isAsking || (isBlank(html) && sentFiles.length === 0)) return;
    // While messages load, only the whole text is put off until later. A retry of just its
    // beginning does nothing for now.
    if (fetchLoading) return html === text ? runOnceLoaded() : undefined;
    // Only the count matters here; the text itself stays as written, so the person can still mend
    // the picture.
    if (stripPendingInlineImages(html).stripped > 0) {
      toastError('A picture in your message is not uploaded. Try it again, or remove it.');
      return;
    }
    setIsAsking(true);
    const target = await chooseRoom(html);
    setIsAsking(false);
    // Nothing has been taken yet, so stepping back leaves text and files where they were.
    if (!target) return;
    // `chooseRoom` gives back the very object on show when the room stays, so comparing by
    // identity is enough here and below.
    if (target !== room) chat.setChatRoom?.(target.roomType);

    noteWriting(place, client); // the next message may follow at once
    typing.stopTyping();
    // Found out before `takeText`, while the place still holds the text in question.
    const isDraftDone = isOwn && (draft.hasStored || isFromServer(place, serverDraft));
    // On a plain send `html` is the whole text and nothing is left. On a retry it is the refused
    // beginning, and what was written after it stays in the editor.
    const taken = takeText(place, html, text.slice(html.length), serverDraft);
    forgetLost(place);
    // The room on show gets the client from `useAddressee`; the guests' room keeps its own.
    const to = target === room ? { ...room, clientId: client } : target;
    // A message of files alone has no text to begin. The text is filed under the room it goes to,
    // which may not be the one it was written in.
    const sent = isBlank(html) ? undefined : beginSending(placeOf(to), { ...taken, client: to.clientId });
    onSend();
    const isTaken = await deliver({ place, room: to, text: sent, files: sentFiles }, callbacks);
    // After a failure the server's draft, the count and the question about outsiders all stay
    // untouched.
    if (!isTaken) return;
    if (isDraftDone) draft.store(''); // or it would be there again
    chat.setNumOfComments?.((count) => count + 1);
    if (chat.onAssignUsers) {
      // Reads the people from the store only now, as the delivery may have taken a while.
      setOutsiders(mentionedOutsiders(html, store.now().company_users, chat.assigned ?? NONE));
    }
  }

  /** Guests may not see the room on show. None when the person takes a step back. */
  async function chooseRoom(html: string): Promise<ChatRoom | undefined> {
    // No such room means that the mentions give no reason to ask, and the message stays here.
    const guests = roomOfGuests(html, rooms, room, guestUserIds);
    if (!guests) return room;
    const answer = await askToChoose({
      title: 'Guest User Mentioned',
      message: `You mentioned a guest user who can only see the ${guests.name} channel. Would you like to post this message there instead?`,
      answers: { here: `Post to ${room.name || 'current tab'} anyway`, there: `Post to ${guests.name}` },
    });
    // A dismissed question gives no answer, which is passed on and ends the sending.
    return answer && { here: room, there: guests }[answer];
  }

  // Stands below all hooks, because React needs the same ones to run on each render, shut or not.
  if (isShut) return <ClosedRoom place={place} isOthers={isOthers} />;
  // A failed file that isn't stored has to upload again; one that is stored failed later, with its
  // message. The first kind gets the upload notice, the second is sent again along with the
  // refused text.
  const failed = files.filter(({ hasFailed, stored }) => hasFailed && !stored);
  const refusedFiles = files.filter(({ hasFailed, stored }) => hasFailed && stored);
  return (
    <div ref={box} className="flex flex-none flex-col gap-1.5 px-4 pt-2 pb-2.5">
      {outsiders.length > 0 && (
        <OutsidersQuestion
          people={outsiders}
          onAnswer={async (isWanted) => {
            setOutsiders(NONE);
            focus();
            // `outsiders` is still the list of this render, although the state was emptied above
            // so that the question goes at once. People are added one after another, each waiting
            // for the one before.
            if (isWanted) for (const { id } of outsiders) await chat.onAssignUsers?.(id);
          }}
        />
      )}
      {(refused || refusedFiles.length > 0) && (
        <NotSent
          onRetry={() => void send(refused?.html ?? '', refusedFiles)}
          onDelete={() => {
            // Deleting drops just what was refused: its files, and its text from the front.
            // Anything written since stays.
            pendingFiles.remove(place, ...refusedFiles);
            if (refused) onType(text.slice(refused.html.length));
            focus();
          }}
        />
      )}
      <PendingFileTiles
        files={files}
        isUploading={isUploading}
        onRemove={(file) => {
          pendingFiles.remove(place, file);
          focus(); // the button that was pressed goes with the file
        }}
      />
      <LostFiles place={place} onDismiss={focus} />
      {failed.length > 0 && !isUploading && (
        <FailureNotice onRetry={() => void pendingFiles.upload(place)}>
          {failed.length === 1 ? failed[0]!.file.name : `${failed.length} files`} couldn't be uploaded.{' '}
          {refusalOf(failed.map(({ file }) => file))}
        </FailureNotice>
      )}
      <FileChooser ref={chooser} label="Attachments" multiple onChoose={addFiles} />
      <div className="relative">
        <RichTextEditor
          className="tlm-chat-editor"
          value={text}
          chatStatus={`${place} ${revision}`}
          placeholder={hasTabs ? `Message ${room.name || 'chat'}...` : 'Write a message...'}
          mentionList={mentionUsers}
          onChange={(editor) => {
            noteWriting(place, client);
            onType(editor.getHTML());
            typing.startTyping();
          }}
          onBlur={() => isOwn && !isBlank(text) && draft.store(text)}
          onMentionMember={(id) => void offerToAssign(id, chat, store)}
          onClickAttachment={() => chooser.current!.click()}
          onUploadingFiles={(isRunning) => setRunningPictures((count) => count + (isRunning ? 1 : -1))}
          onSubmitEnter={() => void send(text, files)}
        />
        <button
          type="button"
          className="tlm-btn btn-primary btn-icon absolute right-1.5 bottom-1.5"
          aria-label="Send"
          aria-busy={isBusy || isAwaited}
          disabled={isEmpty || isBusy || isAwaited || isClosed}
          onMouseDown={(event) => event.preventDefault()} // the editor keeps the focus
          onClick={() => void send(text, files)}
        >
          {isBusy || isAwaited ? <Spinner size="sm" /> : <ArrowUp className="tlm-i" />}
        </button>
      </div>
      <p className="text-11 text-ink-3 pointer-coarse:hidden">{formatShortcutKeys(['cmd', 'enter'])} to send</p>
    </div>
  );
}
