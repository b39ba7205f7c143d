import type { KeyboardEvent } from 'react';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { isStoredFile } from '../isStoredFile.ts';
import { chooseTile, type ThumbnailFile, type Tile } from './chooseTile.ts';
import { FileDescriptionIcon } from './FileDescriptionIcon.tsx';
import { TileFace } from './TileFace.tsx';

/** Pixels. */
const SIZES = {
  sm: { tile: 34, icon: 18 },
  md: { tile: 48, icon: 25 },
  lg: { tile: 60, icon: 28 },
} as const;

const DASHED = 'border border-dashed border-field bg-surface text-ink-3';

const LOOKS: Readonly<Record<Tile['kind'], string>> = {
  note: DASHED,
  picture: 'bg-black text-10 text-white',
  link: DASHED,
  asana: DASHED,
  file: 'text-white',
};

export interface FileThumbnailProps {
  readonly file: ThumbnailFile;
  readonly size?: keyof typeof SIZES;
  /** What `onClickItem` is called with. */
  readonly index?: number;
  /** Without it a link opens by itself, and nothing else does. */
  readonly onClickItem?: (index: number) => void;
  readonly showDescriptionIcon?: boolean;
  /** Receives the file with its new description. */
  readonly onFileUpdate?: (file: ThumbnailFile) => void;
}

/** A file, note or link as a small tile. What it lies in never hears of a click on it. */
export function FileThumbnail({
  file,
  size = 'md',
  index = 0,
  onClickItem,
  showDescriptionIcon = true,
  onFileUpdate,
}: FileThumbnailProps) {
  const { tile: side, icon } = SIZES[size];
  const tile = chooseTile(file);
  const onClick = tile.kind === 'asana' ? undefined : onClickItem;
  const href = 'href' in tile && !onClick ? tile.href : undefined;
  const look = {
    'aria-label': withoutDirectionMarks(file.name || file.filename || file.file_path || tile.kind),
    className: `grid place-items-center overflow-hidden rounded-[7px] select-none ${LOOKS[tile.kind]}`,
    style: { width: side, height: side, backgroundColor: tile.kind === 'file' ? tile.color : undefined },
  };
  const face = <TileFace tile={tile} iconSize={icon} />;
  return (
    <span
      role="presentation"
      className="relative inline-block align-top"
      onClick={(event) => {
        event.stopPropagation();
        if (!href) event.preventDefault(); // or a link around it would open
      }}
      onKeyDown={keepPress}
    >
      {onClick ? (
        <button type="button" {...look} onClick={() => onClick(index)}>
          {face}
        </button>
      ) : href ? (
        <a href={href} target="_blank" rel="noopener noreferrer" {...look}>
          {face}
        </a>
      ) : (
        <span role="img" {...look}>
          {face}
        </span>
      )}
      {showDescriptionIcon && isStoredFile(file) && (
        <FileDescriptionIcon key={file.id} file={file} onUpdate={onFileUpdate} />
      )}
    </span>
  );
}

function keepPress(event: KeyboardEvent): void {
  if (event.key === 'Enter' || event.key === ' ') event.stopPropagation();
}
