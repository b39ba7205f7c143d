/*
 * Turns the links of a formatted text into two lists: previews to store with the message, and
 * entries for the files that went with it. Links to pictures are recognised by their address and
 * need no request; other web links are looked up. In the other direction, `readPreviews` takes
 * stored metadata of unknown shape and keeps only what can be shown.
 */
import type { PageMetaData } from '#core/api/uploads.ts';
import { IMAGE_EXTENSIONS } from '#core/lib/files.ts';
import { parseInertly } from '#core/lib/html.ts';
import { safeLink } from '#core/lib/links.ts';
import { isRecord } from '#core/lib/parseRecord.ts';
import { getLinkPreview } from '#core/services/files.ts';
import type { SentFile } from './richChatProps.ts';

/** What stands under a message for one of its links. */
export interface LinkPreview {
  readonly success?: boolean;
  readonly data: { readonly [Field in keyof PageMetaData]?: string | null };
}

/** Asks what the links of a text lead to, one after the other, in their order. */
export async function previewLinks(
  html: string,
): Promise<{ readonly previews: readonly LinkPreview[]; readonly files: readonly SentFile[] }> {
  const previews: LinkPreview[] = [];
  const files: SentFile[] = [];
  for (const link of webLinksOf(html)) {
    if (isPicture(link)) {
      previews.push({ data: { image: link, title: null, icon: null } });
      files.push({ type: 'image/jpeg', thumbnail_path: link, file_path: link, name: null, preview: null });
      continue;
    }
    // Awaited inside the loop, which keeps both lists in the order of the links, however long one
    // answer takes.
    const answer = await getLinkPreview(link);
    const { title, image, icon } = answer.success ? answer.data : {};
    // A failed lookup leaves out the preview only. The link is still listed as a file, with its
    // address for a name.
    if (answer.success) previews.push({ success: true, data: answer.data });
    files.push({
      type: 'link',
      thumbnail_path: image || null,
      file_path: link,
      name: title || link,
      preview: icon || null,
    });
  }
  return { previews, files };
}

function webLinksOf(html: string): readonly string[] {
  const links = [...parseInertly(html).querySelectorAll('a[href]')].map((link) => safeLink(link.getAttribute('href')));
  // Drops what `safeLink` turned down, then addresses such as `mailto:`, which have no page to
  // preview.
  return links.filter((link) => link !== undefined).filter((link) => /^https?:/i.test(link));
}

function isPicture(link: string): boolean {
  const path = new URL(link).pathname.toLowerCase();
  return IMAGE_EXTENSIONS.some((extension) => path.endsWith(`.${extension}`));
}

/** The previews that a message was stored with; none when they can't be read. */
export function readPreviews(metadata: unknown): readonly LinkPreview['data'][] {
  const previews = typeof metadata === 'string' ? parseList(metadata) : metadata;
  if (!Array.isArray(previews)) return [];
  // Entries of the wrong shape become empty objects, and the filter drops them along with previews
  // that have none of the four texts.
  return previews
    .map((preview: unknown) => (isRecord(preview) && isRecord(preview['data']) ? toTexts(preview['data']) : {}))
    .filter(({ icon, title, image, description }) => icon || title || image || description);
}

function parseList(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    // Undefined is no array, so `readPreviews` returns an empty list for text that isn't JSON.
    return undefined;
  }
}

/** Pages say of themselves what they like. */
const toTexts = (data: Readonly<Record<string, unknown>>): LinkPreview['data'] =>
  Object.fromEntries(Object.entries(data).filter(([, value]) => typeof value === 'string'));
