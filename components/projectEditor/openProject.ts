import { createContext, createElement, type ReactNode, useContext } from 'react';
import type { ResourceEntry } from '#core/projects/resources.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project, ProjectMember } from '#core/records/project.ts';
import type { NotificationChannels, NotificationKey } from '#core/records/settings.ts';
import type { Tag } from '#core/records/tag.ts';
import type { ProjectOverrides, ProjectTasks } from '#core/services/projects.ts';
import type { Conflict } from '#ui/conflict/conflict.ts';
import { type Shared, usePublished, useShared } from '#ui/hooks/shared.ts';
import type { ListedFile } from '../files/upload/chosenFile.ts';

/** All that the server says of a project, without its tasks. */
export type ProjectRecord = Omit<
  ProjectTasks,
  'tasks' | 'task_users' | 'last_page' | 'total_count' | 'section_counts' | 'completed_tasks_last_month' | 'title'
>;

/** What is typed and chosen of the project itself. */
export type ProjectFields = Pick<
  Project,
  'name' | 'acronym' | 'status' | 'client_id' | 'client_company_id' | 'default_task_owner'
>;

/** An entry of the project's list: stored, with a `token` until it is, or a file of this machine that is being uploaded. */
export type EditedResource = ResourceEntry & Pick<Partial<ListedFile>, 'token'>;

export type ProjectTab =
  | 'details'
  | 'message'
  | 'resources'
  | 'settings'
  | 'contracts'
  | 'rates'
  | 'notifications'
  | 'integrations';

/** What the person is waiting for, which turns off the buttons that must not be pressed meanwhile. */
export type Busy = '' | 'updating' | 'deleting' | 'leaving';

/**
 * The project that is being edited, with all that can be done to it. Its header and its panes share it. Every change but
 * that of the description saves itself 800 ms later, also when the editor is closed by then; what is not saved stays on this
 * machine. Only what was changed here is sent.
 */
export interface OpenProject {
  readonly projectId: Project['id'];
  /** As the server knows it; none until it has answered, and until then nothing can be changed. */
  readonly saved: ProjectRecord | undefined;
  readonly failure: string | undefined;
  /** It was deleted, or is out of the person's reach by now. */
  readonly isGone: boolean;
  /** "Try again". */
  readonly reload: () => void;

  /** The record with the person's own changes over it. The description has `useDescription`: it changes with each letter. */
  readonly fields: ProjectFields;
  readonly change: (changes: Partial<ProjectFields>) => void;
  /** Company user ids of the members. */
  readonly assigned: readonly CompanyUser['id'][];
  readonly setAssigned: (ids: readonly CompanyUser['id'][]) => void;
  /** Offers to undo it, and resolves when that is over. Asks first when nobody else has the key to the vault. */
  readonly removeMember: (person: Pick<CompanyUser, 'id' | 'name'>) => Promise<void>;
  /** The members as loaded, with their memberships. Somebody who was just removed stays until the next load. */
  readonly members: readonly ProjectMember[];
  /** Takes over what was saved of a membership. */
  readonly setMemberRate: (membershipId: number, rate: number | null) => void;
  /** Who can be mentioned: the active colleagues; for guests the active members. */
  readonly candidates: readonly CompanyUser[];
  /** In their order. */
  readonly tags: readonly Tag[];
  readonly setTags: (tags: readonly Tag[]) => void;
  /** The status values that tasks of the project may have. */
  readonly statusList: readonly string[];
  readonly setStatusList: (values: readonly string[]) => void;

  /** Files, links and notes in the order in which people see them. */
  readonly resources: readonly EditedResource[];
  /** Files of this machine: they are uploaded, then saved with the project. */
  readonly addFiles: (files: Iterable<File>) => void;
  /** Takes a file out of the project. */
  readonly removeFile: (file: EditedResource) => void;
  /** Takes over what the server has of links, notes and what is said of files: those are saved one by one. */
  readonly takeResources: (edit: (entries: readonly EditedResource[]) => readonly EditedResource[]) => void;
  /** Shows an entry in the viewer. */
  readonly openResource: (entry: EditedResource) => void;

  readonly overrides: ProjectOverrides;
  readonly globalDefaults: ProjectRecord['global_defaults'];
  /** None: the person's general choice holds. */
  readonly setOverride: (key: NotificationKey, channel: keyof NotificationChannels, isOn: boolean | undefined) => void;

  /** Whether the person runs the company: what concerns money, keys and settings is there for owners alone. */
  readonly isOwner: boolean;
  /** Guests read the project. They change nothing but their own notifications. */
  readonly mayEdit: boolean;
  readonly busy: Busy;
  /** None while there is nothing to decide. */
  readonly conflict: Conflict | undefined;

  readonly tab: ProjectTab;
  readonly selectTab: (tab: ProjectTab) => void;
  /** How much a pane holds, for the mark on its tab; the panes say it. */
  readonly counts: Readonly<Partial<Record<ProjectTab, number>>>;
  readonly setCount: (tab: ProjectTab, count: number) => void;
  /** Less than 640 px are free for the editor. */
  readonly isNarrow: boolean;
  /** Beside the project's chat, in the drawer of that. */
  readonly embedded: boolean;

  /** Saves all that is changed, the description too. Says whether that worked; a refusal has been told. */
  readonly save: () => Promise<boolean>;
  /** Saves what is left and closes. */
  readonly close: () => void;
  /** Gives up what is not saved. */
  readonly revert: () => void;
  /** These ask first. */
  readonly leaveProject: () => void;
  readonly deleteProject: () => void;
  readonly downloadCsv: () => void;
}

const SharedProject = createContext<Shared<OpenProject> | undefined>(undefined);

interface ContextProps {
  readonly value: OpenProject;
  readonly children?: ReactNode;
}

/** Gives the project to all that is drawn within. */
export function OpenProjectContext({ value, children }: ContextProps) {
  return createElement(SharedProject, { value: usePublished(value) }, children);
}

/** The component is drawn again only when something that it read of the project has changed. */
export const useOpenProject = (): OpenProject => useShared(useContext(SharedProject)!);
