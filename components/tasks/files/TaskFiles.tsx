import { useState } from 'react';
import type { FoundTask } from '#core/records/task.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { FileThumbnail } from '../../files/thumbnail/FileThumbnail.tsx';
import { EnhancedResourceCarousel } from '../../files/viewer/EnhancedResourceCarousel.tsx';
import { viewerSteps } from '../../files/viewer/viewerSteps.ts';

const SHOWN = 3;

/** The first files of a task as tiles, which open them all in the viewer. */
export function TaskFiles({ task: { title, files } }: { readonly task: Pick<FoundTask, 'title' | 'files'> }) {
  const [open, setOpen] = useState(-1);
  return (
    <div className="flex flex-none gap-1 max-sm:hidden">
      {files.slice(0, SHOWN).map((file, at) => (
        <FileThumbnail key={file.id} file={file} size="sm" index={at} onClickItem={setOpen} />
      ))}
      {files.length > SHOWN && (
        <button
          type="button"
          className="size-[34px] rounded-[7px] bg-fill text-12 font-medium text-ink-2"
          aria-label={rowLabel(`All ${files.length} files`, title)}
          onClick={() => setOpen(SHOWN)}
        >
          +{files.length - SHOWN}
        </button>
      )}
      <EnhancedResourceCarousel files={files} {...viewerSteps(open, setOpen, files.length)} />
    </div>
  );
}
