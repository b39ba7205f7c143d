import { IMAGE_EXTENSIONS } from '#core/lib/files.ts';
import { getResourceInfoFromHTML } from '#core/lib/html.ts';
import { percentDecode } from '#core/lib/percentDecode.ts';
import { within } from '#core/lib/within.ts';
import type { Attachment } from '#core/records/attachment.ts';
import { getLinkPreview } from '#core/services/files.ts';

/** How long a save waits for what a linked page says of itself, in milliseconds. */
const PATIENCE_MS = 5000;

/** What a description shows or links to that neither the one `before` has nor the task's files. */
export async function newAttachments(
  html: string,
  before: string | null,
  files: readonly Attachment[],
): Promise<readonly Attachment[]> {
  const paths = files.flatMap(({ filename, file_path }) => [filename ?? '', file_path ?? '']);
  // Some addresses are encoded, some are not.
  const known = new Set([...getResourceInfoFromHTML(before), ...paths].map(percentDecode));
  const found = getResourceInfoFromHTML(html).filter((item) => {
    const isNew = !known.has(percentDecode(item));
    known.add(percentDecode(item));
    return isNew;
  });
  return Promise.all(found.map(toAttachment));
}

async function toAttachment(item: string): Promise<Attachment> {
  const path = item.toLowerCase();
  if (IMAGE_EXTENSIONS.some((ending) => path.endsWith(`.${ending}`))) {
    return { type: 'image/jpeg', thumbnail_path: item, file_path: item, name: item, preview: null };
  }
  const answer = await within(PATIENCE_MS, getLinkPreview(item));
  const page = answer?.success ? answer.data : {};
  return {
    type: 'link',
    thumbnail_path: page.image ?? null,
    file_path: item,
    name: page.title || item,
    preview: page.icon ?? null,
  };
}
