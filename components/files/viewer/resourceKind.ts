import { DOC_PREVIEW_EXTENSIONS, IMAGE_EXTENSIONS } from '#core/lib/files.ts';
import type { ViewedResource } from '../viewedResource.ts';

export type ResourceKind = 'note' | 'markdown' | 'picture' | 'video' | 'link' | 'document' | 'file';

/** How the viewer shows an entry. Endings count as they are written, those of documents anywhere in the stored name. */
export function resourceKind({
  type = '',
  name = '',
  filename,
}: Pick<ViewedResource, 'type' | 'name' | 'filename'>): ResourceKind {
  const path = filename ?? '';
  if (type === 'note') return 'note';
  if (/\.md$/i.test(name) || /\.md$/i.test(path)) return 'markdown';
  if (type.includes('image') || (type === 'link' && IMAGE_EXTENSIONS.some((end) => path.endsWith(end)))) {
    return 'picture';
  }
  if (type.includes('video')) return 'video';
  if (type === 'link') return 'link';
  return DOC_PREVIEW_EXTENSIONS.some((part) => path.includes(part)) ? 'document' : 'file';
}
