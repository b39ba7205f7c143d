import { parseInertly } from '#core/lib/html.ts';
import { isFormatted } from '#core/lib/isFormatted.ts';
import type { ChatAttachment } from '#core/records/chat.ts';
import { settings } from '#core/settings.ts';
import type { ShownMessage } from '../chatRoom.ts';
import type { SentFile } from './richChatProps.ts';

/** Pictures that are part of the text itself, or not uploaded, stay in it. */
const isStored = (image: HTMLImageElement) => /^https?:/.test(addressOf(image) ?? '');

function addressOf(image: HTMLImageElement): string | undefined {
  return URL.parse(image.getAttribute('src') ?? '', globalThis.location.href)?.href;
}

/** A message with the pictures of its text above it, where the viewer finds them. */
export function liftPictures(message: ShownMessage): ShownMessage {
  if (!/<img\b/i.test(message.message) || !isFormatted(message)) return message;
  const body = parseInertly(message.message);
  const pictures = [...body.querySelectorAll('img[src]')].filter((image) => isStored(image as HTMLImageElement));
  if (pictures.length === 0) return message;
  const attachments = pictures.map((image): ChatAttachment => {
    const url = addressOf(image as HTMLImageElement)!;
    return { url, thumbnail: url, type: 'image/*', name: null };
  });
  for (const image of pictures) {
    const line = image.parentElement!;
    image.remove();
    if (line !== body && !line.hasChildNodes()) line.remove();
  }
  const hasText = body.textContent.trim() !== '' || body.querySelector('img, hr') !== null;
  return {
    ...message,
    message: hasText ? body.innerHTML : '',
    attachments: [...message.attachments, ...attachments],
  };
}

/** The pictures in a text that is sent, as files. */
export function picturesSent(html: string): readonly SentFile[] {
  const stored = `${settings.CHAT_FILES_BASE}/`;
  return [...parseInertly(html).querySelectorAll('img[src]')].map((image) => {
    const source = image.getAttribute('src')!;
    const path = source.startsWith(stored) ? source.slice(stored.length) : source;
    const title = image.getAttribute('title') ?? '';
    // The editor marks pictures that are uploaded.
    return {
      type: 'image/jpeg',
      thumbnail_path: path,
      file_path: path,
      name: title === 'loaded' ? '' : title,
      preview: null,
    };
  });
}
