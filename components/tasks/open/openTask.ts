import { createContext, useContext } from 'react';
import type { ProjectMember } from '#core/records/project.ts';
import type { Tag } from '#core/records/tag.ts';
import type { Task } from '#core/records/task.ts';
import type { TaskForm } from '#core/records/taskForm.ts';
import type { TaskDetails, TaskProject } from '#core/services/tasks.ts';
import type { Conflict } from '#ui/conflict/conflict.ts';
import type { ListedFile } from '../../files/upload/chosenFile.ts';
import type { TaskContract } from '../details/TaskContractSelect.tsx';
import type { TaskData } from './taskData.ts';
import type { TaskFailure } from './useTaskRecord.ts';

/** A file of the task as it is shown: saved, with a `token` until it is, or one of this machine that is being uploaded. */
export type ShownFile = ListedFile & {
  /** It stands in the description, and goes with it. */
  readonly inline_origin?: boolean;
};

export type SetShownFiles = (change: (files: readonly ShownFile[]) => readonly ShownFile[]) => void;

/** What the person is waiting for, which turns off the buttons that must not be pressed meanwhile. */
export type Busy = '' | 'updating' | 'cloning' | 'deleting';

/** The task whose view is open, with all that can be done to it. Its header, its details and its chat share it. */
export interface OpenTask {
  readonly openTaskId: Task['id'];
  /** The record with the person's own changes over it, sent or not, except for a description that is being typed. */
  readonly taskData: TaskData;
  /**
   * Types or chooses without saving; what is typed outlives the view and the program until the server has it. A field that
   * was not touched follows what colleagues do.
   */
  readonly setTaskData: (changes: Partial<TaskData>) => void;
  /** As the server knows it; none until it has answered, and until then nothing can be saved. */
  readonly saved: Task | undefined;
  /** The whole answer about the task, which comes after the first look at it. */
  readonly details: TaskDetails | undefined;
  /** Somebody else has deleted it, while it is open: it stays to be read, and takes no changes until it is restored. */
  readonly isDeleted: boolean;
  /** Names and companies of its project. */
  readonly project: Partial<TaskProject>;
  readonly projectUsersForTask: readonly ProjectMember[];
  readonly projectTags: readonly Tag[];
  readonly projectContracts: readonly TaskContract[];
  /** Company user ids, with the latest choices. */
  readonly assigned: readonly number[];
  readonly files: readonly ShownFile[];
  readonly setFiles: SetShownFiles;
  readonly subTasks: readonly Task[];
  readonly setSubTasks: (change: (tasks: readonly Task[]) => readonly Task[]) => void;
  readonly subTaskLoading: boolean;
  readonly statusHistory: TaskDetails['status_history'];
  readonly isLoading: boolean;
  /** Why the task cannot be shown. */
  readonly failure: TaskFailure | undefined;
  /** "Try again". */
  readonly reload: () => void;
  /** About texts that a colleague has changed, too: the person has to decide. */
  readonly conflicts: readonly Conflict[];
  readonly loading: Busy;
  readonly setLoading: (busy: Busy) => void;
  /** Beside its chat in another panel. */
  readonly embedded: boolean;

  /** Saves one field. Says whether that worked; a refusal has been told. */
  readonly handleAutoUpdateTask: <Field extends keyof TaskForm>(
    field: Field,
    value: TaskForm[Field],
  ) => Promise<boolean>;
  readonly handleAutoUpdateTags: (tagIds: readonly Tag['id'][]) => Promise<boolean>;
  /** What keeps it off the job board is told and settled in a dialog. */
  readonly handleChangeStatus: (status: string) => Promise<boolean>;
  /** Puts somebody on the task, whether picked or mentioned, which is saved when the choices rest. */
  readonly onAddNewUser: (companyUserId: number) => void;
  /** The same for taking them off. Offers to undo it, and resolves when that is over. */
  readonly removeAssigned: (companyUserId: number) => Promise<void>;
  /** Saves all that is typed. */
  readonly handleSaveTask: () => Promise<boolean>;
  /** Makes a copy, and stays on this one. */
  readonly handleCloneTask: () => void;
  /** Asks first. */
  readonly handleDeleteTask: () => void;
  /** Asks about an edited description and refused text, saves the rest and closes. */
  readonly handleClose: () => void;
  readonly goToParentTask: (() => void) | undefined;
}

export const TASK_DELETED = 'This task was deleted and takes no more changes.';

export const OpenTaskContext = createContext<OpenTask | undefined>(undefined);

export const useOpenTask = () => useContext(OpenTaskContext)!;
