import { Plus } from 'lucide-react';
import { type ClipboardEvent, useRef, useState } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { describeLost } from '../../files/upload/describeLost.ts';
import { DropLayer } from '../../files/upload/DropLayer.tsx';
import { pastedPictures } from '../../files/upload/pastedPictures.ts';
import { useFileDrop } from '../../files/upload/useFileDrop.ts';
import { AddFirstProject } from '../../projects/AddFirstProject.tsx';
import { JoinFirst } from '../../projects/JoinFirst.tsx';
import { ProjectPickerButton } from '../../projects/ProjectPickerButton.tsx';
import { DueDatePicker } from '../controls/DueDatePicker.tsx';
import { PriorityPicker } from '../controls/PriorityPicker.tsx';
import { useAssignable } from '../people/useAssignable.ts';
import { StatusMegaMenu } from '../status/StatusMegaMenu.tsx';
import { TaskTitleMentionsInput } from '../title/TaskTitleMentionsInput.tsx';
import { takeOutPick } from '../title/titleMarkup.ts';
import { NewTaskFiles } from './NewTaskFiles.tsx';
import { NewTaskPeople } from './NewTaskPeople.tsx';
import { NewTaskTags } from './NewTaskTags.tsx';
import { type QuickTaskOptions, useQuickTask } from './useQuickTask.ts';

/** The first row of a list of tasks: a line and Enter make a task, which stands in the list while it is saved. */
export function QuickAddTaskRow(options: QuickTaskOptions) {
  const { showProjectSelector = false } = options;
  const task = useQuickTask(options);
  const { form, change, typing, title, project, openProjects, namedProjects, chooseProject, lacksProject } = task;
  const { tags, chosenTags, assigned, assign, status, files, setFiles, lost, takeFiles, isBusy, create } = task;
  const isDark = useSelect('dark', Boolean);
  const statusLists = useSelect('statusLists', (rows) => rows);
  const field = useRef<HTMLElement>(null);
  const [isFocused, setIsFocused] = useState(false);
  const words = form.title.trim();
  const takeToken = (id: Id, display: string) => takeOutPick(form.title, id, display);

  const { isDraggedOver, dropProps } = useFileDrop((dropped) => void takeFiles(dropped));
  const onPaste = (event: ClipboardEvent) => {
    const images = pastedPictures(event.clipboardData);
    if (images.length === 0) return;
    event.preventDefault();
    void takeFiles(images);
  };

  const isInUse = isFocused || words !== '';
  /** Unseen, it takes no taps on phones. */
  const quiet = isInUse ? '' : 'not-focus-within:opacity-0 max-md:not-focus-within:pointer-events-none';
  /** What needs a line of its own there leaves no gap until it shows. */
  const quietLine = isInUse ? '' : `${quiet} max-md:not-focus-within:absolute`;
  const priority = form.priority || (isInUse ? 'regular' : '');
  const listUsers = useSelect('projectUsers', (users) => users);
  const { mentionUsers, assignableUsers, isGrouped } = useAssignable(
    project?.users.length ? project.users : listUsers,
    assigned,
  );
  return (
    <div className="task-line" {...dropProps}>
      <div className="task-start" />
      <div className="tlm-row relative min-h-13.5 border border-dashed border-field bg-transparent">
        <button
          type="button"
          className={`tlm-round mx-1 size-6 ${title ? 'bg-primary text-white' : ''}`}
          aria-label="Add task"
          onClick={() => (title ? create() : field.current?.focus())}
        >
          <Plus className="tlm-i tlm-i-14" />
        </button>
        <span className={`flex flex-none ${quiet}`}>
          <PriorityPicker priority={priority} subject={words} onPick={(picked) => change({ priority: picked })} />
        </span>
        {showProjectSelector && (
          <span className={`flex min-w-(--width-task-project) flex-none ${quietLine}`}>
            <ProjectPickerButton
              projects={openProjects}
              selectedProjectId={project?.id ?? null}
              hasError={lacksProject}
              onSelect={chooseProject}
            />
          </span>
        )}
        <div className="task-text">
          <TaskTitleMentionsInput
            ref={field}
            aria-label="New task"
            className="w-full text-14 font-semibold"
            placeholder={isInUse ? '' : 'Add a new task...'}
            value={form.title}
            users={mentionUsers}
            tags={tags}
            projects={namedProjects}
            onChange={typing.onChange}
            onFocus={() => setIsFocused(true)}
            onBlur={() => {
              setIsFocused(false);
              typing.onBlur();
              if (!words) change({ priority: '' });
            }}
            onPaste={onPaste}
            onKeyDown={(event) => {
              if (event.key !== 'Enter' || event.repeat) return;
              event.preventDefault();
              create();
            }}
            onAddUser={(id, display) => {
              change({ title: takeToken(id, display) });
              assign([...new Set([...assigned, id])]);
            }}
            onAddPriority={(id, display) => change({ title: takeToken(id, display), priority: id })}
            onAddTag={(id, display) =>
              change({
                title: takeToken(id, display),
                tags: [...new Set([...form.tags, id])].toSorted((one, other) => one - other),
              })
            }
            onProject={(id, display) => {
              change({ title: takeToken(id, display) });
              chooseProject({ id });
            }}
          />
          {isInUse && (
            <p className={`text-11 ${lacksProject ? 'text-danger-ink' : 'text-ink-3'}`} aria-live="polite">
              {lacksProject ? 'Select a project first' : 'Assign with @, priority with !, tag with ['}
            </p>
          )}
          {lacksProject && (
            <>
              <AddFirstProject
                className="tlm-btn btn-secondary btn-sm my-1 w-fit"
                onOpen={() => field.current?.focus()}
                onAdded={(id) => chooseProject({ id })}
              />
              <JoinFirst className="text-11 text-ink-3" />
            </>
          )}
          {lost.length > 0 && <p className="text-11 text-danger-ink">{describeLost(lost)}</p>}
          <NewTaskTags tags={chosenTags} onRemove={(id) => change({ tags: form.tags.filter((one) => one !== id) })} />
        </div>
        <NewTaskFiles files={files} setFiles={setFiles} />
        <div className={`flex w-task-people flex-none items-center ${quietLine}`}>
          <DueDatePicker
            label="Set due date"
            due={form.due_date}
            subject={words}
            onPick={(due_date) => change({ due_date })}
          />
          <span className="flex-1" />
          <NewTaskPeople {...{ assignableUsers, isGrouped, assigned }} onChange={assign} />
        </div>
        <span className={`w-task-status flex-none ${quietLine}`}>
          <StatusMegaMenu
            status={status}
            statusLists={statusLists}
            taskProject={project}
            dark={isDark}
            onSelect={(chosen) => change({ status: chosen })}
          />
        </span>
        <span className="w-task-note flex-none max-md:hidden" />
        {isDraggedOver && <DropLayer onLeave={() => undefined} onDrop={dropProps.onDrop} />}
        {isBusy && (
          <span className="absolute inset-0 grid place-items-center rounded-card bg-surface opacity-80">
            <Spinner />
          </span>
        )}
      </div>
    </div>
  );
}
