/*
 * Lays out all that a task says below its header, and decides which parts appear for the task, the
 * role and the presentation settings. The typed data, its setter, the saved task and the save
 * function are bundled and handed to the description, the single fields, the payout and the
 * contract list. Files take a path of their own: changes from the upload field pass through a
 * check that asks before a saved file is removed, and pictures clicked in the description open in
 * the viewer. Without a saved task the owner is shown, and branch, recurrence and sub-tasks are
 * left out.
 */
import { CornerLeftUp, GitBranch } from 'lucide-react';
import { useContext, useId, useState } from 'react';
import { containsFiles } from '#core/lib/files.ts';
import { readAmount } from '#core/lib/money.ts';
import { sameId } from '#core/lib/sameId.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import type { ProjectResource } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useConfirmDelete } from '#ui/dialogs/useConfirmDelete.ts';
import { findShownFile, pictureAt } from '../../files/findShownFile.ts';
import { FileUploadField } from '../../files/upload/FileUploadField.tsx';
import { EnhancedResourceCarousel } from '../../files/viewer/EnhancedResourceCarousel.tsx';
import { viewerSteps } from '../../files/viewer/viewerSteps.ts';
import type { ProjectPerson } from '../../people/splitByProject.ts';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';
import { warnOfLogins } from '../files/warnOfLogins.ts';
import type { Busy, OpenTask, SetShownFiles, ShownFile } from '../open/openTask.ts';
import type { TaskData } from '../open/taskData.ts';
import { useTaskPeople } from '../people/useTaskPeople.ts';
import { Subtasks } from '../subtasks/Subtasks.tsx';
import { RecurrenceSettings } from './RecurrenceSettings.tsx';
import { SavedField } from './SavedField.tsx';
import { type TaskContract, TaskContractSelect } from './TaskContractSelect.tsx';
import { TaskDescription } from './TaskDescription.tsx';
import { TaskOwner } from './TaskOwner.tsx';
import { WorkerPayoutFields } from './WorkerPayoutFields.tsx';

/**
 * A new task and an existing one share these props; whether saved is given makes the difference,
 * and the parts that depend on optional props drop out without them.
 */
export interface TaskDetailsFieldsProps {
  readonly taskData: TaskData;
  readonly setTaskData: (changes: Partial<TaskData>) => void;
  readonly files: readonly ShownFile[];
  readonly setFiles: SetShownFiles;
  /** "updating" while files are uploaded. */
  readonly setLoading?: (busy: Busy) => void;
  /** Saves one field of a task that exists, and says whether that worked. */
  readonly onAutoUpdate?: OpenTask['handleAutoUpdateTask'];
  /** The task as the server knows it; none while it is still being written. */
  readonly saved?: Task;
  readonly subTasks?: readonly Task[];
  readonly setSubTasks?: OpenTask['setSubTasks'];
  readonly subTaskLoading?: boolean;
  /** Of the project, shown behind the task's files. */
  readonly resources?: readonly ProjectResource[];
  readonly goToParentTask?: () => void;
  /** Those that the task can be billed under. */
  readonly projectContracts?: readonly TaskContract[];
  /** Members of the task's project, where they were loaded with the task. */
  readonly projectUsers?: readonly ProjectPerson[];
  /** For somebody who was mentioned in the description. */
  readonly onAddNewUser?: (companyUserId: number) => void;
  /** Gives the description its button, and says whether the text was saved. */
  readonly onSaveDescription?: () => Promise<boolean>;
}

/**
 * One shared array for the defaults below. A literal [] there would be a new array at each render
 * and look like a change to children that compare props or list them as dependencies.
 */
const NONE: readonly never[] = [];

/** What a task says below its header; also of one that is still being written. */
export function TaskDetailsFields(props: TaskDetailsFieldsProps) {
  return <Fields key={props.taskData.id} {...props} />; // what is typed or uploaded belongs to one task
}

function Fields({
  taskData,
  setTaskData,
  files,
  setFiles,
  setLoading,
  onAutoUpdate,
  saved,
  subTasks = NONE,
  setSubTasks,
  subTaskLoading = false,
  resources = NONE,
  goToParentTask,
  projectContracts = NONE,
  projectUsers,
  onAddNewUser,
  onSaveDescription,
}: TaskDetailsFieldsProps) {
  // Needs the store's provider above it; the assertion merely silences the type, and openTask
  // would fail without one.
  const store = useContext(StoreContext)!;
  const resourcesId = useId();
  const ask = useConfirmDelete();
  const people = useTaskPeople(taskData, projectUsers);
  const { isAdmin, hideClientRates, hideWorkerRates, hideProfit } = usePresentationMode();
  const [isDropzoneShown, setIsDropzoneShown] = useState(false);
  // Position in the files followed by the resources; -1 means that no file is open.
  const [openFileIndex, setOpenFileIndex] = useState(-1);
  // Address of a picture that is in neither list, shown in a viewer of its own.
  const [picture, setPicture] = useState<string>();

  // The same bundle goes to each editing part, so they all compare with one saved task and write
  // into one taskData.
  const edited = { taskData, setTaskData, saved, onAutoUpdate };
  const openTask = (id: Task['id']) => store.setItem('editTaskId', id);
  /** A saved file goes for everybody. */
  const changeFiles: SetShownFiles = (change) => {
    // Runs the change on the current list just to see what it would leave; nothing is stored yet,
    // so the change must have no side effects.
    const left = change(files);
    // A file with an id exists on the server. It counts as removed when the very same object is
    // absent from the result, so a change has to keep the objects of the files it leaves alone.
    const removed = files.find((file) => file.id !== undefined && !left.includes(file));
    // Additions, and removals of files without an id, pass straight through without a question.
    if (!removed) return setFiles(change);
    return ask({
      title: 'Remove file?',
      message: `“${withoutDirectionMarks(removed.name)}” will be removed from this task for everyone.`,
      warning: warnOfLogins(taskData.id, removed.id),
      confirmLabel: 'Remove',
      // Filters by id from the list as it is at that moment, because files may have been added
      // while the question was open; storing the earlier result would drop them.
      onConfirm: () => setFiles((now) => now.filter(({ id }) => id !== removed.id)),
    });
  };
  const openPicture = (address: string) => {
    if (!address) return;
    // Searched in the same order in which the upload field gets them. With 3 files, the first
    // resource is found at index 3.
    const index = findShownFile(address, [...files, ...resources]);
    // A known file opens among the others, where one can step on to the next; an unknown address
    // is shown alone.
    if (index >= 0) setOpenFileIndex(index);
    else setPicture(address);
  };

  const { project_contract_id } = taskData;
  // No chosen contract means the default one. A chosen id that is not in the list gives no
  // contract, and then the price alone decides below.
  const contract = projectContracts.find(({ id, is_default }) =>
    project_contract_id === null ? is_default : sameId(id, project_contract_id),
  );
  // Reads the text as typed, so the payout fields appear while a price is being entered: "100"
  // counts, while "0" or an empty field does not. A fixed-price or milestone contract is enough
  // without a price.
  const isPriced =
    contract?.type === 'fixed_price' || contract?.type === 'milestone' || Number(readAmount(taskData.fixed_price)) > 0;

  // The fieldset switches off the fields, recurrence and sub-tasks of a deleted task in one go.
  // The description and the files stand outside it, and the description checks deleted_at itself.
  // The viewer at the end holds a single picture, and a step to a negative index closes it by
  // clearing the address.
  return (
    <div
      role="presentation"
      className="relative grid gap-5 *:min-w-0"
      onDragEnter={(event) => {
        // Dragged text or links do not open the drop area; they stay with whatever else handles
        // them.
        if (!containsFiles(event)) return;
        event.preventDefault(); // or a dialog that takes files as well would offer that, too
        setIsDropzoneShown(true);
      }}
    >
      {saved?.parent_task_id && goToParentTask && (
        <button type="button" className="tlm-btn btn-ghost -ml-3 justify-self-start" onClick={goToParentTask}>
          <CornerLeftUp className="tlm-i" />
          Go to parent task
        </button>
      )}
      {!saved && <TaskOwner taskData={taskData} setTaskData={setTaskData} people={people} />}
      <TaskDescription
        {...edited}
        setFiles={setFiles}
        mentionList={people.mentionList}
        onAddNewUser={onAddNewUser}
        onImageClick={openPicture}
        onSave={onSaveDescription}
      />
      <fieldset disabled={Boolean(saved?.deleted_at)} className="contents *:min-w-0">
        <div className="@container">
          <div className="grid grid-cols-2 gap-4 *:min-w-0">
            <SavedField {...edited} name="estimate" label="Estimate(hrs)" placeholder="Estimate" />
            {isAdmin && !hideClientRates && (
              <SavedField {...edited} name="fixed_price" label="Fixed Price ($)" placeholder="Fixed Price" />
            )}
            {isAdmin && isPriced && !hideWorkerRates && !hideProfit && <WorkerPayoutFields {...edited} />}
            {projectContracts.length > 0 && (
              <div className={`col-span-full ${saved ? '@min-[420px]:col-span-1' : ''}`}>
                <TaskContractSelect {...edited} contracts={projectContracts} />
              </div>
            )}
            {saved && (
              <div className="col-span-full @min-[420px]:col-span-1">
                <SavedField
                  {...edited}
                  name="branch"
                  label="Git Branch"
                  icon={<GitBranch className="tlm-i tlm-i-14" />}
                  placeholder="feature/task-branch-name"
                />
              </div>
            )}
          </div>
        </div>
        {saved && <RecurrenceSettings taskData={taskData} onOpenTask={openTask} />}
        {saved && setSubTasks && !saved.parent_task_id && (
          <Subtasks parent={taskData} subTasks={subTasks} setSubTasks={setSubTasks} isLoading={subTaskLoading} />
        )}
      </fieldset>
      <section id="task-section-resources" aria-labelledby={resourcesId}>
        <h3 id={resourcesId} className="input-label">
          Resources
        </h3>
        <FileUploadField
          showDropzone={isDropzoneShown}
          setShowDropzone={setIsDropzoneShown}
          files={files}
          setFiles={changeFiles}
          resources={resources}
          setLoading={(text) => setLoading?.(text as Busy)}
          openFileIndex={openFileIndex}
          setOpenFileIndex={setOpenFileIndex}
        />
      </section>
      {picture && (
        <EnhancedResourceCarousel
          files={[pictureAt(picture)]}
          {...viewerSteps(0, (index) => index < 0 && setPicture(undefined), 1)}
        />
      )}
    </div>
  );
}
