import { percentDecode } from '#core/lib/percentDecode.ts';
import type { ViewedResource } from './viewedResource.ts';

type Listed = Pick<ViewedResource, 'file_path' | 'filename' | 'url'> & { readonly thumbnail?: string | null };

/** The position of the file that a picture in the description shows; -1 when it is none of them. */
export function findShownFile(address: string, files: readonly Listed[]): number {
  const source = percentDecode(address);
  return files.findIndex(({ file_path, filename, url, thumbnail }) =>
    [file_path, filename, url, thumbnail].some((place) => {
      if (!place) return false;
      const path = percentDecode(place);
      return source === path || source.endsWith(`/${path.replace(/^\/+/, '')}`);
    }),
  );
}

/** A picture that stands nowhere but in the description. */
export function pictureAt(address: string): ViewedResource {
  const [path = ''] = address.split('?');
  return {
    name: percentDecode(path.slice(path.lastIndexOf('/') + 1)) || 'image',
    filename: address,
    type: 'image/png',
  };
}
