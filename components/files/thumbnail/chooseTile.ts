import { FILE_TYPE_COLORS, getImageURL, IMAGE_EXTENSIONS } from '#core/lib/files.ts';
import { hostOf } from '#core/lib/hostOf.ts';
import { safeLink } from '#core/lib/links.ts';
import type { ProjectResource } from '#core/records/project.ts';
import { settings } from '#core/settings.ts';
import { byExtension } from './byExtension.ts';

/** A file, link or note, stored or just chosen: what its thumbnail reads of it. */
export type ThumbnailFile = Partial<
  Pick<
    ProjectResource,
    | 'id'
    | 'type'
    | 'resource_type'
    | 'filename'
    | 'file_path'
    | 'name'
    | 'thumbnail'
    | 'preview'
    | 'url'
    | 'description'
    | 'instructions'
  >
>;

/** A picture that stands for a link: the whole tile, or an icon in it. */
export interface LinkPicture {
  readonly src: string;
  readonly isIcon: boolean;
}

/** How a thumbnail looks. `href` is what it may open; none when that is no safe address. */
export type Tile =
  | { readonly kind: 'note' }
  | { readonly kind: 'picture'; readonly src: string | undefined }
  /** The first picture that loads is shown. */
  | { readonly kind: 'link'; readonly href: string | undefined; readonly pictures: readonly LinkPicture[] }
  | { readonly kind: 'asana'; readonly href: string | undefined }
  | { readonly kind: 'file'; readonly color: string; readonly name: string };

export function chooseTile(file: ThumbnailFile): Tile {
  const { thumbnail, preview } = file;
  const type = file.type ?? '';
  const path = file.filename || file.file_path || '';
  const isLink = type === 'link' || /^https?:\/\//i.test(path);

  if (type === 'note') return { kind: 'note' };
  if (type.includes('image') || (isLink && IMAGE_EXTENSIONS.some((end) => path.toLowerCase().endsWith(`.${end}`)))) {
    return { kind: 'picture', src: preview || getImageURL(thumbnail || path) };
  }
  if (isLink) {
    const pictures = [
      { src: getImageURL(thumbnail), isIcon: false },
      { src: preview, isIcon: true },
      { src: faviconOf(path), isIcon: true },
    ];
    return { kind: 'link', href: safeLink(path), pictures: pictures.filter((it): it is LinkPicture => !!it.src) };
  }
  if (type === 'asana') return { kind: 'asana', href: safeLink(file.url) };
  const name = file.filename || file.name || file.file_path || '';
  return { kind: 'file', color: byExtension(FILE_TYPE_COLORS, name), name };
}

function faviconOf(address: string): string | undefined {
  const host = hostOf(address);
  return settings.FAVICON_SERVICE_URL && host ? `${settings.FAVICON_SERVICE_URL}${host}.ico` : undefined;
}
