import { isEqualObject } from '#core/lib/equality.ts';
import { PROJECT_NOTIFICATION_SETTINGS, type ProjectNotificationKey } from '#core/lib/notifications.ts';
import { inShownOrder, resourcesOf, splitResources } from '#core/projects/resources.ts';
import type { Attachment } from '#core/records/attachment.ts';
import type { Project, ProjectResource, ProjectUser } from '#core/records/project.ts';
import type { NotificationChannels, NotificationKey } from '#core/records/settings.ts';
import type { Tag } from '#core/records/tag.ts';
import type { ProjectChanges, ProjectNotifications, ProjectOverrides } from '#core/services/projects.ts';
import type { EditedResource, ProjectFields, ProjectRecord } from '../openProject.ts';

/** A change of a list says what comes and what goes, so that whatever colleagues do to the same list stays. */
interface ListChange<Value> {
  readonly added: readonly Value[];
  readonly removed: readonly Value[];
}

interface MemberChange extends ListChange<number> {
  /** Memberships of people who are put back. The server forgets them, with the rates. */
  readonly former?: readonly ProjectUser[];
}

interface FileChange {
  /** Uploaded, but not saved with the project yet. */
  readonly added: readonly Attachment[];
  /** Ids; paths of those that were on their way to the project. */
  readonly removed: readonly (ProjectResource['id'] | string)[];
}

interface TagChange {
  /** All that were there, in the order that the person gave them. */
  readonly order: readonly Tag['id'][];
  readonly removed: readonly Tag['id'][];
}

/** `null` for a channel: the person's general choice holds. */
interface NotificationChange {
  readonly overrides: Readonly<
    Partial<Record<NotificationKey, Readonly<Partial<Record<keyof NotificationChannels, boolean | null>>>>>
  >;
  readonly settings: Partial<ProjectNotifications>;
}

/** What the person changes of a project, each field by itself. The description is apart: it is a long text. */
export interface Changes {
  readonly name: Project['name'];
  readonly acronym: Project['acronym'];
  readonly status: Project['status'];
  readonly client: Pick<Project, 'client_id' | 'client_company_id'>;
  readonly default_task_owner: Project['default_task_owner'];
  readonly assigned: MemberChange;
  readonly tags: TagChange;
  readonly statusList: ListChange<string>;
  readonly files: FileChange;
  readonly notifications: NotificationChange;
}

export type OwnChanges = Readonly<Partial<Changes>>;

/** A project as it is shown: what the server says, with the person's own changes over it. */
interface EditedProject {
  readonly fields: ProjectFields;
  readonly assigned: readonly number[];
  readonly tags: readonly Tag[];
  readonly statusList: readonly string[];
  readonly overrides: ProjectOverrides;
  readonly settings: Partial<ProjectNotifications>;
}

/**
 * The project as the server has it, and as it is once the server has taken what is on its way, or was without an answer. A change holds over
 * both: who takes back what is being sent has changed something.
 */
export type Bases = readonly EditedProject[];

export function editedProject(record: ProjectRecord, own: OwnChanges): EditedProject {
  const { project } = record;
  const { name, acronym, status, client_id, client_company_id, default_task_owner } = project;
  return {
    fields: {
      name: own.name ?? name,
      acronym: own.acronym ?? acronym,
      status: own.status ?? status,
      ...(own.client ?? { client_id, client_company_id }),
      default_task_owner: own.default_task_owner === undefined ? default_task_owner : own.default_task_owner,
    },
    assigned: withChange(
      record.project_users.map(({ id }) => id),
      own.assigned,
    ),
    tags: withTagChange(record.tags, own.tags),
    statusList: withChange(project.status_list.split(',').filter(Boolean), own.statusList),
    overrides: withOverrides(record.notification_overrides, own.notifications),
    settings: { ...record.notification_settings, ...own.notifications?.settings },
  };
}

/** The same for its files, links and notes, which may be thousands. */
export const editedResources = ({ project }: ProjectRecord, own: FileChange | undefined): readonly EditedResource[] =>
  withFileChange(resourcesOf(project), own);

type PlainField = Exclude<keyof ProjectFields, 'client_id' | 'client_company_id'>;

/** Spaces around a text don't count. Whoever empties the name is about to write another one. */
export function fieldChange<Name extends PlainField>(
  bases: Bases,
  name: Name,
  value: ProjectFields[Name],
): ProjectFields[Name] | undefined {
  if (name === 'name' && !String(value).trim()) return undefined;
  const plain = (one: ProjectFields[PlainField]) => (typeof one === 'string' ? one.trim() : one) || null;
  return bases.every(({ fields }) => plain(fields[name]) === plain(value)) ? undefined : value;
}

function withChange<Value>(list: readonly Value[], change?: ListChange<Value>): readonly Value[] {
  if (!change) return list;
  const left = list.filter((value) => !change.removed.includes(value));
  return [...left, ...change.added.filter((value) => !left.includes(value))];
}

/** None where the list is as it was. */
export function listChange<Value>(
  bases: readonly (readonly Value[])[],
  after: readonly Value[],
): ListChange<Value> | undefined {
  const added = after.filter((value) => !bases.every((before) => before.includes(value)));
  const removed = [...new Set(bases.flat())].filter((value) => !after.includes(value));
  return added.length + removed.length > 0 ? { added, removed } : undefined;
}

function withTagChange(tags: readonly Tag[], change?: TagChange): readonly Tag[] {
  const sorted = tags.toSorted((one, other) => (one.order ?? 0) - (other.order ?? 0));
  if (!change) return sorted;
  const placeOf = ({ id }: Tag) => (change.order.includes(id) ? change.order.indexOf(id) : Infinity);
  return sorted
    .filter(({ id }) => !change.removed.includes(id))
    .toSorted((one, other) => (placeOf(one) === placeOf(other) ? 0 : placeOf(one) - placeOf(other)));
}

export function tagChange(bases: Bases, tags: readonly Tag[]): TagChange | undefined {
  const order = tags.map(({ id }) => id);
  const before = bases.map((base) => base.tags.map(({ id }) => id));
  if (before.every((ids) => ids.join() === order.join())) return undefined;
  return { order, removed: [...new Set(before.flat())].filter((id) => !order.includes(id)) };
}

function withFileChange(
  entries: readonly ProjectResource[],
  { added, removed }: FileChange = { added: [], removed: [] },
): readonly EditedResource[] {
  const isRemoved = ({ id, file_path, resource_type }: ProjectResource) =>
    resource_type === 'file' && (removed.includes(id) || removed.includes(file_path ?? ''));
  const left = entries.filter((entry) => !isRemoved(entry));
  return inShownOrder<EditedResource>([...left, ...added.filter((file) => !isAmong(file, left))]);
}

/** A save whose answer was lost may have brought a file already. */
const isAmong = (file: Attachment, entries: readonly ProjectResource[]) =>
  entries.some(({ file_path }) => file_path !== null && file_path === (file.file_path || file.filename));

function withOverrides(overrides: ProjectOverrides, change?: NotificationChange): ProjectOverrides {
  const keys = new Set([...Object.keys(overrides), ...Object.keys(change?.overrides ?? {})]) as Set<NotificationKey>;
  const rows = [...keys].map((key) => {
    const channels = Object.entries({ ...overrides[key], ...change?.overrides[key] });
    return [key, Object.fromEntries(channels.filter(([, isOn]) => typeof isOn === 'boolean'))] as const;
  });
  return Object.fromEntries(rows.filter(([, channels]) => Object.keys(channels).length > 0));
}

const SETTING_OF = new Map<NotificationKey, ProjectNotificationKey>(
  PROJECT_NOTIFICATION_SETTINGS.map(({ key, globalKey }) => [globalKey, key]),
);

/** The setting of an event holds what was chosen last of its channels. None where all is as it was. */
export function notificationChange(
  bases: Bases,
  { global_defaults }: Pick<ProjectRecord, 'global_defaults'>,
  before: NotificationChange | undefined,
  key: NotificationKey,
  channel: keyof NotificationChannels,
  isOn: boolean | undefined,
): NotificationChange | undefined {
  const setting = SETTING_OF.get(key);
  const change: NotificationChange = {
    overrides: { ...before?.overrides, [key]: { ...before?.overrides[key], [channel]: isOn ?? null } },
    settings: {
      ...before?.settings,
      ...(setting && { [setting]: isOn ?? global_defaults[key]?.[channel] ?? false }),
    },
  };
  const isBack = bases.every(
    ({ overrides, settings }) =>
      isEqualObject(withOverrides(overrides, change), overrides) &&
      PROJECT_NOTIFICATION_SETTINGS.every(({ key: each }) => {
        const stored = settings[each] ?? false;
        return (change.settings[each] ?? stored) === stored;
      }),
  );
  return isBack ? undefined : change;
}

/** What to send of the changes, made of the newest record. Links and notes go along with the files, as they are. */
export function toRequest(record: ProjectRecord, own: OwnChanges): Omit<ProjectChanges, 'id'> {
  const edited = editedProject(record, own);
  const { name, acronym, client, status, default_task_owner } = own;
  return {
    ...(name !== undefined && { name: name.trim() }),
    ...(acronym !== undefined && { acronym: acronym?.trim() ?? '' }),
    ...(status && { status }),
    ...(client && { client_id: client.client_id ?? '', client_company_id: client.client_company_id ?? '' }),
    ...(default_task_owner !== undefined && { default_task_owner }),
    ...(own.assigned && { users: edited.assigned }),
    ...(own.tags && { tags: edited.tags.map(({ id }) => id) }),
    ...(own.statusList && { status_list: edited.statusList.join(',') }),
    ...(own.files && { attachments: attachmentsOf(editedResources(record, own.files)) }),
    ...(own.notifications && { notifications: { ...edited.settings, overrides: edited.overrides } }),
  };
}

export const attachmentsOf = (resources: readonly EditedResource[]) =>
  resources.filter((entry): entry is Attachment => Boolean(entry.filename || entry.file_path));

/** Takes over an edited list of what the server has. */
export function withResources(
  record: ProjectRecord,
  edit: (entries: readonly EditedResource[]) => readonly EditedResource[],
): ProjectRecord {
  const entries = edit(resourcesOf(record.project)).filter((entry): entry is ProjectResource => Boolean(entry.id));
  return { ...record, project: { ...record.project, ...splitResources(entries) } };
}
