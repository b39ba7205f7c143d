/*
 * Shows one dialog for a task and its project, each in a panel that stays mounted while the other
 * is on show. The ids come from the store and are held on to while the dialog fades out. Every way
 * out of the project, by tab or by closing, runs through one function that asks first if something
 * is unsaved. Closing then goes through the task's own close when there is a task, and straight to
 * the host otherwise.
 */
import { type ReactNode, type Ref, useRef, useState } from 'react';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { confirmDelete } from '#ui/dialogs/confirmDelete.tsx';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { useMediaQuery } from '#ui/hooks/useMediaQuery.ts';
import { type Load, OnDemand } from '#ui/loading/onDemand.tsx';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { useKnownTask } from '../open/useKnownTask.ts';
import { EditTaskModal } from './EditTaskModal.tsx';
import type { CommitmentComposerProps } from './TaskCommitment.tsx';

export interface ProjectEditorProps {
  readonly onClose: () => void;
  readonly projectId: Project['id'];
  /** Told whenever it begins or ceases to hold something that is not saved. */
  readonly setProjectUnsaved?: (isUnsaved: boolean) => void;
  /**
   * Must be filled by the editor, since the dialog calls `revert` through it before it drops
   * unsaved changes.
   */
  readonly handle?: Ref<ProjectEditorHandle>;
}

/** For the host's own ways out. */
export interface ProjectEditorHandle {
  /** Saves what is left and closes. */
  readonly close: () => void;
  /** Gives up what is not saved. */
  readonly revert: () => void;
}

interface TaskProjectModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Without it there are tasks alone. */
  readonly projectEditor?: Load<ProjectEditorProps> | undefined;
  readonly commitmentComposer?: Load<CommitmentComposerProps> | undefined;
}

/** The dialog of the task that is being edited, and of its project. */
export function TaskProjectModal({ isOpen, ...others }: TaskProjectModalProps) {
  const editTaskId = useSelect('editTaskId', (id) => id);
  const editProjectId = useSelect('editProjectId', (id) => id);
  const [shown, setShown] = useState({ editTaskId, editProjectId });
  // While it fades out it shows what it did.
  const hasChanged = shown.editTaskId !== editTaskId || shown.editProjectId !== editProjectId;
  // Setting state while rendering makes React render again at once, without showing the old ids
  // first. The two are equal by then, so it doesn't loop.
  if (isOpen && hasChanged) setShown({ editTaskId, editProjectId });
  return (
    <FadeOut isOpen={isOpen} ms={500}>
      <OpenDialog {...others} taskId={shown.editTaskId} editProjectId={shown.editProjectId} />
    </FadeOut>
  );
}

type Tab = 'task' | 'project';

interface OpenDialogProps extends Omit<TaskProjectModalProps, 'isOpen'> {
  readonly taskId: Task['id'] | undefined;
  readonly editProjectId: Project['id'] | undefined;
}

function OpenDialog({ taskId, editProjectId, projectEditor, commitmentComposer, onClose }: OpenDialogProps) {
  const task = useKnownTask(taskId);
  // A project opened by its own id wins over the one the task belongs to.
  const projectId = editProjectId ?? task?.project_id;
  const isNarrow = useMediaQuery('(width <= 768px)');
  // Remembers for which subject the tab was chosen, so that a choice lapses by itself when another
  // task or project is opened.
  const [chosen, setChosen] = useState<{ readonly of: string; readonly tab: Tab }>();
  // Changes only when the editor reports it, so an editor must also report after `revert`.
  const [isProjectUnsaved, setProjectUnsaved] = useState(false);
  // Filled by the task's view through `closeRef`, and null while no task is mounted.
  const closeTask = useRef<() => void>(null);
  const editor = useRef<ProjectEditorHandle>(null);

  // Task a1 without a project id gives "a1 undefined"; on going to a2 a choice made for a1 no
  // longer matches, and `first` decides.
  const subject = `${taskId} ${editProjectId}`;
  const first = taskId ? 'task' : 'project';
  // A narrow screen has no side tabs, so a task must win there over an earlier choice of the
  // project, which could not be undone.
  const tab = taskId && isNarrow ? 'task' : chosen?.of === subject ? chosen.tab : first;
  /** Asks first when something typed into the project would be lost. */
  const leaveProject = (step: () => void, message: string) => {
    // Typed text is at stake only while the project is on show; from the task's tab the step is
    // taken at once.
    if (tab !== 'project' || !isProjectUnsaved) return step();
    return confirmDelete({
      title: 'You have unsaved data.',
      message,
      confirmLabel: 'Ignore Changes',
      // Reverts before the step, because the project's panel stays mounted after a change of tab
      // and would keep the text. Cancelling leaves both undone.
      onConfirm() {
        editor.current?.revert();
        step();
      },
    });
  };

  return (
    <Dialog
      name={tab === 'project' ? 'Project' : task?.title || 'Task'}
      isSticky
      hasLongTexts
      backdrop="tlm-between-drawers max-md:p-0"
      className="h-[calc(100dvh-150px)] max-h-none bg-surface w-[calc(100%-32px)] max-w-[1200px] max-md:h-dvh max-md:w-full max-md:max-w-none max-md:rounded-none"
      onClose={() => leaveProject(() => (closeTask.current ?? onClose)(), 'Are you sure you want to close the modal?')}
    >
      <div className="flex min-h-0 flex-1">
        {projectEditor && taskId && projectId && !isNarrow && (
          <SideTabs
            shown={tab}
            onChoose={(next) => {
              // Without this, a click on the project's tab while it is on show would ask about
              // unsaved data.
              if (next === tab) return;
              leaveProject(() => setChosen({ of: subject, tab: next }), 'Are you sure you want to change the tab?');
            }}
          />
        )}
        {taskId && (
          <Panel isShown={tab === 'task'}>
            <EditTaskModal
              openTaskId={taskId}
              initialTask={task}
              commitmentComposer={commitmentComposer}
              closeRef={closeTask}
              onClose={onClose}
            />
          </Panel>
        )}
        {projectEditor && projectId && (
          <Panel isShown={tab === 'project'}>
            <OnDemand
              key={projectId}
              load={projectEditor}
              props={{ onClose, projectId, setProjectUnsaved, handle: editor }}
            />
          </Panel>
        )}
      </div>
    </Dialog>
  );
}

/** Both stay, with what was typed in them. */
const Panel = ({ isShown, children }: { readonly isShown: boolean; readonly children: ReactNode }) => (
  <div className="min-w-0 flex-1" hidden={!isShown}>
    {children}
  </div>
);

interface SideTabsProps {
  readonly shown: Tab;
  readonly onChoose: (tab: Tab) => void;
}

/**
 * Holds no state: it reports a click on the shown tab too, and leaves it to `onChoose` to ignore
 * that.
 */
function SideTabs({ shown, onChoose }: SideTabsProps) {
  return (
    <div role="tablist" aria-orientation="vertical" className="flex w-8 flex-none flex-col border-r border-line pt-4">
      {(['project', 'task'] as const).map((tab) => (
        <button
          key={tab}
          type="button"
          role="tab"
          aria-selected={tab === shown}
          className="rotate-180 px-3 py-1.5 text-12 font-medium text-ink-2 [writing-mode:vertical-rl] aria-selected:text-primary-ink aria-selected:shadow-[inset_2px_0_0_var(--tlm-primary-ink)]"
          onClick={() => onChoose(tab)}
        >
          {tab === 'project' ? 'Project' : 'Task'}
        </button>
      ))}
    </div>
  );
}
