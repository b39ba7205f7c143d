import { MIME_PREVIEW_IMAGES } from '#core/lib/files.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import type { Attachment } from '#core/records/attachment.ts';

/** A file of this machine that somebody attaches. Once it is stored, a record takes its place in the list. */
export type ChosenFile = File & {
  /** The picture that stands for it. */
  readonly preview: string;
  readonly token: string;
} & { readonly [Stored in 'id' | 'filename' | 'file_path']?: undefined };

/** An entry of a list of files that somebody puts together. */
export type ListedFile = ChosenFile | Attachment;

/** A picture's local address is valid as long as anybody holds the file. */
const localPreviews = new FinalizationRegistry<string>((address) => URL.revokeObjectURL(address));

export function chooseFile(file: File): ChosenFile {
  const preview = previewOf(file);
  if (isLocal(preview)) localPreviews.register(file, preview);
  return Object.assign(file, { preview, token: makeUuid() });
}

export function isChosen(file: ListedFile): file is ChosenFile {
  return file instanceof File;
}

/** Whether an address means nothing outside this page. */
export const isLocal = (address: string) => address.startsWith('blob:');

function previewOf(file: File): string {
  const [, preview] = Object.entries(MIME_PREVIEW_IMAGES).findLast(([type]) => file.type.includes(type)) ?? [];
  return typeof preview === 'function' ? preview(file) : (preview ?? '/txt_file_preview.png');
}
