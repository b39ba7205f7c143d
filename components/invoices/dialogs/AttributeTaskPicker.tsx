/*
 * Searches tasks by the typed text and hands the picked one to the opener. Typing changes the
 * query, which is the key of the request; the request waits a moment, asks the server, and its
 * tasks become the single group of the picker. Picking reports the task and then closes the
 * dialog.
 */
import { useMemo, useState } from 'react';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { useProject } from '#components/projects/useProject.ts';
import type { FoundTask, Task } from '#core/records/task.ts';
import { searchAllTasks } from '#core/services/taskLists.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { SearchPicker } from '#ui/lists/SearchPicker.tsx';
import { pause } from '#ui/loading/pause.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';

interface AttributeTaskPickerProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly onSelect: (task: Task) => void;
  readonly title?: string;
}

/**
 * How long a query rests before it is sent.
 */
const PAUSE_MS = 250;
/** Pixels of the dialog beside the list. */
const HEIGHT_AROUND = 128;
const ANYBODY = -1;
/**
 * One shared empty list: a new [] at each render would make the memoized groups change each time
 * while there are no results.
 */
const NONE: readonly never[] = [];

/** Finds any task of the company by its title. */
export function AttributeTaskPicker({ isOpen, ...dialog }: AttributeTaskPickerProps) {
  return (
    <FadeOut isOpen={isOpen} ms={200}>
      <TaskDialog {...dialog} />
    </FadeOut>
  );
}

function TaskDialog({ onClose, onSelect, title = 'Attribute to task' }: Omit<AttributeTaskPickerProps, 'isOpen'>) {
  const [query, setQuery] = useState('');
  // Pause and search get the same signal, so a query that is given up during the pause need not
  // reach the server.
  const search = useRequest(query, async (signal) => {
    await pause(PAUSE_MS, signal);
    return searchAllTasks(ANYBODY, '', query, 1, undefined, undefined, undefined, signal);
  });
  const tasks = search.data?.tasks.data ?? NONE; // not those of an earlier query, or Enter could pick one
  // The list takes 70% of the window less what surrounds it, up to 400 pixels. A window 700 high
  // gives 490 − 128 = 362; one 800 high would give 432 and gets 400.
  return (
    <Dialog
      name={title}
      className="mt-[10vh] w-[520px]"
      backdrop="flex items-start justify-center bg-backdrop"
      onClose={onClose}
    >
      <DialogHead title={title} onClose={onClose} />
      <div className="min-h-[min(29rem,70dvh-3.5rem)] p-3">
        <SearchPicker
          label="Tasks"
          placeholder="Search tasks…"
          query={query}
          onQuery={setQuery}
          groups={useMemo(() => [{ key: 'found', options: tasks }], [tasks])}
          request={search}
          emptyText={query.trim() ? 'No tasks match' : 'Type to search'}
          isChosen={() => false}
          onPick={(task) => {
            onSelect(task);
            onClose();
          }}
          height={Math.min(400, 0.7 * window.innerHeight - HEIGHT_AROUND)}
          focusAfterMs={50}
        >
          {(task) => <TaskLine task={task} />}
        </SearchPicker>
      </div>
    </Dialog>
  );
}

function TaskLine({ task: { id, title, project: found } }: { readonly task: FoundTask }) {
  // The hook runs for a task without a project too, since hooks may not be called conditionally.
  const project = useProject(found?.id);
  // In the badge, the fields that came with the task win over those of the known project, and the
  // empty name stands in where neither has one. Of the id, the first six characters are shown.
  return (
    <>
      {found?.acronym && <ProjectBadge project={{ name: '', ...project, ...found }} />}
      <span className="flex-1 truncate" title={title}>
        {title}
      </span>
      <span className="flex-none text-11 text-ink-3">#{id.slice(0, 6)}</span>
    </>
  );
}
