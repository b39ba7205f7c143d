/*
 * Sends one message from a room's composer: first the files that were picked for it, then its
 * text. Deliveries from the same place queue up under one key, and the text's own `end` is called
 * last to settle its draft. What was accepted is then handed to `onUploadFiles`, whose failure
 * changes nothing about the result.
 */
import { inTurn } from '#core/lib/inTurn.ts';
import type { ChatRoom } from '../chatRoom.ts';
import { type PendingFile, pendingFiles } from '../composer/files/pendingFiles.ts';
import { tellFailure } from '../conversation/tellFailure.ts';
import { previewLinks } from './linkPreviews.ts';
import { picturesSent } from './pictures.ts';
import type { RichChatPanelProps, SentFile } from './richChatProps.ts';
import type { beginSending } from './richDrafts.ts';

interface Delivery {
  /** Of the draft. */
  readonly place: string;
  readonly room: Pick<ChatRoom, 'roomType' | 'clientId'>;
  /**
   * Undefined when only files go; `deliver` then resolves to false even if they were sent.
   */
  readonly text: ReturnType<typeof beginSending> | undefined;
  readonly files: readonly PendingFile[];
}

type Callbacks = Pick<RichChatPanelProps, 'onCreateTextMessage' | 'onCreateFileMessage' | 'onUploadFiles'>;

/**
 * Sends a text with its files, which it waits for, after all that was sent before it. What is refused returns to where it
 * was written. Resolves to whether the text was taken.
 */
export function deliver(delivery: Delivery, callbacks: Callbacks): Promise<boolean> {
  const { place, text } = delivery;
  return inTurn(`sending ${place}`, async () => {
    let isTaken = false;
    try {
      await deliverFiles(delivery, callbacks);
      // A file that is refused doesn't hold back the text, but an error thrown in `deliverFiles`
      // skips this line, so the text goes back unsent.
      if (text) isTaken = await deliverText(text, delivery.room, callbacks);
    } catch (error) {
      console.error('Error sending message:', error);
    }
    // Runs after success, refusal and error alike. With true it puts the text back into the
    // composer under its old id.
    text?.end(!isTaken);
    return isTaken;
  });
}

async function deliverFiles(
  { place, room, files }: Delivery,
  { onCreateFileMessage, onUploadFiles }: Callbacks,
): Promise<void> {
  if (files.length === 0) return;
  await pendingFiles.upload(place);
  // Compares the `file`, as the entries are read anew after the upload. Files added to the place
  // meanwhile are not part of this delivery, and removed ones are no longer found.
  const isMeant = ({ file }: PendingFile) => files.some((pending) => pending.file === file);
  const taken: SentFile[] = [];
  for (const pending of pendingFiles.at(place).files.filter(isMeant)) {
    const { stored, file } = pending;
    if (!stored) continue; // its tile says so
    const { file_path, thumbnail_path, thumbnail, type, name } = stored;
    const sent: SentFile = {
      type,
      file_path,
      thumbnail_path: thumbnail_path || thumbnail,
      name: name || file.name,
      preview: null,
      token: file.token,
    };
    const answer = await onCreateFileMessage(sent, room.roomType, room.clientId);
    if (answer.success) {
      // Removed one by one, so that a later failure leaves only the unsent files in the composer.
      pendingFiles.remove(place, pending);
      taken.push(sent);
    } else {
      pendingFiles.markFailed(place, pending);
      tellFailure(answer, 'Failed to send message');
    }
  }
  await handOver(taken, onUploadFiles);
}

async function deliverText(
  { html, id }: NonNullable<Delivery['text']>,
  room: Delivery['room'],
  { onCreateTextMessage, onUploadFiles }: Callbacks,
): Promise<boolean> {
  const { previews, files } = await previewLinks(html);
  const answer = await onCreateTextMessage(html, previews, room.roomType, id, room.clientId);
  if (!answer.success) return tellFailure(answer, 'Failed to send message');
  await handOver([...files, ...picturesSent(html)], onUploadFiles);
  return true;
}

/** Their messages are sent by then, whatever becomes of this. */
async function handOver(files: readonly SentFile[], onUploadFiles: Callbacks['onUploadFiles']): Promise<void> {
  // The error stops here: passed on, it would make `deliver` put back a text that was already
  // sent.
  try {
    if (files.length > 0) await onUploadFiles?.(files);
  } catch (error) {
    console.error('Error sending message:', error);
  }
}
