import { X } from 'lucide-react';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { FileThumbnail, type FileThumbnailProps } from '../thumbnail/FileThumbnail.tsx';

interface NewFileThumbnailProps extends FileThumbnailProps {
  /** None once it is stored. */
  readonly upload: 'under way' | 'failed' | undefined;
  readonly onRemove: () => void;
  /** The pointer or the focus came, or left. */
  readonly onHover?: (isOver: boolean) => void;
}

/** A thumbnail that tells how far the file's upload is, and takes the file out of its list. */
export function NewFileThumbnail({ upload, onRemove, onHover, ...thumbnail }: NewFileThumbnailProps) {
  const name = withoutDirectionMarks(thumbnail.file.name || 'this file');
  return (
    <div
      role="presentation"
      className="relative"
      onMouseEnter={() => onHover?.(true)}
      onMouseLeave={() => onHover?.(false)}
      onFocus={() => onHover?.(true)}
      onBlur={() => onHover?.(false)}
    >
      <FileThumbnail {...thumbnail} />
      {upload === 'under way' && (
        <span className="pointer-events-none absolute inset-0 grid place-items-center rounded-[7px] bg-[#ffffffcc]">
          <Spinner />
          <span className="tlm-sr">Uploading</span>
        </span>
      )}
      {upload === 'failed' && (
        <span className="pointer-events-none absolute inset-x-0 bottom-0 rounded-b-[7px] bg-danger text-center text-10 font-semibold text-white">
          Failed
        </span>
      )}
      {upload !== 'under way' && (
        <button
          type="button"
          aria-label={`Remove ${name}`}
          className="absolute -top-2 -right-2 grid size-[18px] place-items-center rounded-full bg-danger text-white before:absolute before:inset-x-0 before:-top-2 before:bottom-0 hover:bg-danger-hover"
          onClick={onRemove}
        >
          <X size={12} strokeWidth={2.5} />
        </button>
      )}
    </div>
  );
}
