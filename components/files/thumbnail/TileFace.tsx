import { Link, NotebookText } from 'lucide-react';
import { useState } from 'react';
import type { LinkPicture, Tile } from './chooseTile.ts';
import { FileTypeIcon } from './FileTypeIcon.tsx';

interface TileFaceProps {
  readonly tile: Tile;
  /** Pixels. */
  readonly iconSize: number;
}

/** What a thumbnail's tile holds. */
export function TileFace({ tile, iconSize }: TileFaceProps) {
  switch (tile.kind) {
    case 'note':
      return <NotebookText size={iconSize} strokeWidth={1.75} />;
    case 'picture':
      // oxlint-disable-next-line jsx-a11y/img-redundant-alt -- seen until it loads, never read out: the tile has a name
      return <img src={tile.src} alt="view image" draggable={false} className="size-full object-cover" />;
    case 'link':
      return <LinkFace pictures={tile.pictures} iconSize={iconSize} />;
    case 'asana':
      return <AsanaLogo size={iconSize} />;
    case 'file':
      return <FileTypeIcon name={tile.name} size={iconSize} strokeWidth={1.75} />;
  }
}

function LinkFace({ pictures, iconSize }: { readonly pictures: readonly LinkPicture[]; readonly iconSize: number }) {
  const [broken, setBroken] = useState<readonly string[]>([]);
  const picture = pictures.find(({ src }) => !broken.includes(src));
  if (!picture) return <Link size={iconSize} strokeWidth={1.75} />;
  const { src, isIcon } = picture;
  return (
    <img
      src={src}
      alt=""
      draggable={false}
      referrerPolicy="no-referrer"
      className={isIcon ? 'object-contain' : 'size-full object-cover'}
      style={isIcon ? { width: iconSize, height: iconSize } : undefined}
      onError={() => setBroken([...broken, src])}
    />
  );
}

function AsanaLogo({ size }: { readonly size: number }) {
  return (
    <svg width={size} height={size} viewBox="0 0 24 24" fill="#f1416c" aria-hidden="true">
      <circle cx="12" cy="6.5" r="5" />
      <circle cx="5.5" cy="16.5" r="5" />
      <circle cx="18.5" cy="16.5" r="5" />
    </svg>
  );
}
