/*
 * Shows the first files of a task as small tiles, with a button that counts the rest. Tiles and
 * button only set the index in open, and viewerSteps turns that index into the props of the
 * viewer, which gets all files. For a deleted task the whole row is inert.
 */
import { useMemo, useState } from 'react';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { FileThumbnail } from '../../files/thumbnail/FileThumbnail.tsx';
import { EnhancedResourceCarousel } from '../../files/viewer/EnhancedResourceCarousel.tsx';
import { viewerSteps } from '../../files/viewer/viewerSteps.ts';

/**
 * With 5 files there are three tiles and a "+2". The button opens index 3, which is the first file
 * without a tile, since indexes start at 0.
 */
const SHOWN = 3;

interface TaskFilesProps {
  readonly task: Pick<Task, 'title' | 'files' | 'deleted_at'>;
  /** Whose vault may hold logins for a file. */
  readonly project?: Pick<Project, 'id'> | null;
}

/** The first files of a task as tiles, which open them all in the viewer. */
export function TaskFiles({ task: { title, files, deleted_at }, project }: TaskFilesProps) {
  // −1 is the index of no file, so nothing is chosen at first.
  const [open, setOpen] = useState(-1);
  // Kept until files changes, so that the viewer isn't handed a new array at each render.
  const viewed = useMemo(() => files.map((file) => ({ ...file, resource_type: 'file' as const })), [files]);
  // Has to stay below the hooks, which must run in the same order at each render, with files or
  // without.
  if (files.length === 0) return null;
  return (
    <div data-own-clicks="" inert={Boolean(deleted_at)} className="flex flex-none gap-1">
      {files.slice(0, SHOWN).map((file, at) => (
        <FileThumbnail key={file.id} file={file} size="sm" index={at} onClickItem={setOpen} />
      ))}
      {files.length > SHOWN && (
        <button
          type="button"
          className="size-[34px] rounded-[7px] bg-fill text-12 font-medium text-ink-2"
          aria-label={rowLabel(`+${files.length - SHOWN}, all ${files.length} files`, title)}
          onClick={() => setOpen(SHOWN)}
        >
          +{files.length - SHOWN}
        </button>
      )}
      <EnhancedResourceCarousel files={viewed} project={project} {...viewerSteps(open, setOpen, files.length)} />
    </div>
  );
}
