/*
 * Lays the person's unsent changes over the last record from the server and hands the editor the
 * result with the functions that alter it. Records, unsent changes, uploads and saves live in
 * stores outside the component, so they outlast it; the tab, the counts and the viewed entry are
 * its own state. A changed field goes through `set` into ownChanges, which redraws the editor, and
 * then a save is asked for. A new file shows as arriving while it is uploaded and becomes an own
 * change once it is stored.
 */
import {
  useCallback,
  useContext,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useState,
  useSyncExternalStore,
} from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { type Project, project as projectRecord } from '#core/records/project.ts';
import { isOwner as isOwnerOf } from '#core/session/role.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useTypedConflict } from '#ui/conflict/useTypedConflict.ts';
import { useIsGuest } from '../../people/useIsGuest.ts';
import { useProject } from '../../projects/useProject.ts';
import type { EditedResource, OpenProject, ProjectFields, ProjectRecord, ProjectTab } from '../openProject.ts';
import { basesOf, changeMembers } from './changeMembers.ts';
import {
  type Changes,
  editedProject,
  editedResources,
  fieldChange,
  listChange,
  notificationChange,
  tagChange,
  withResources,
} from './changes.ts';
import { takeRate } from './memberRates.ts';
import { descriptionPlace, ownChanges } from './ownChanges.ts';
import { projectRecords } from './projectRecords.ts';
import { removeMember } from './removeMember.ts';
import { projectSaves, saveProject, saveSoon } from './saveProject.ts';
import { uploads } from './uploads.ts';
import { useProjectRecord } from './useProjectRecord.ts';
import { useProjectSteps } from './useProjectSteps.ts';

export interface OpenProjectProps {
  readonly projectId: Project['id'];
  /** Beside the project's chat, in the drawer of that. */
  readonly embedded?: boolean;
  readonly isNarrow?: boolean;
  readonly onClose: () => void;
  /** Told whenever the project begins or ceases to hold something that is not saved. */
  readonly setProjectUnsaved?: ((isUnsaved: boolean) => void) | undefined;
}

/** The entry in the viewer. */
interface Viewed {
  readonly entry: EditedResource | undefined;
  readonly setEntry: (entry: EditedResource | undefined) => void;
}

/** Stands for a project that is not loaded yet; what the list says of it shows meanwhile. */
const BLANK: ProjectRecord = {
  project: projectRecord.read({ id: '-' }, () => undefined, '')!,
  project_users: [],
  linked_company_users: [],
  tags: [],
  inbound_email: null,
  notification_settings: {},
  notification_overrides: {},
  global_defaults: {},
};

/** The state of one project that is being edited. It belongs to that project alone: another one needs a state of its own. */
export function useOpenProjectState({
  projectId,
  embedded = false,
  isNarrow = false,
  onClose,
  setProjectUnsaved,
}: OpenProjectProps): OpenProject & { readonly viewed: Viewed } {
  const store = useContext(StoreContext)!;
  const isOwner = useSelect('userData', isOwnerOf);
  const isGuest = useIsGuest();
  const { saved, ...loading } = useProjectRecord(projectId);
  const own = useSyncExternalStore(ownChanges.subscribe, () => ownChanges.of(projectId));
  // React compares snapshots by identity. uploads.of gives one shared empty list when nothing is
  // on its way; a fresh [] at each read would redraw without end.
  const arriving = useSyncExternalStore(uploads.subscribe, () => uploads.of(projectId));
  const isSaving = useSyncExternalStore(projectSaves.subscribe, () => projectSaves.isSaving(projectId));
  const [tab, selectTab] = useState<ProjectTab>('details');
  const [counts, setCounts] = useState<OpenProject['counts']>({});

  const listed = useProject(projectId);
  // Without the memo this would be a new object at each drawing until the record is loaded, and
  // the memos below would be computed anew each time.
  const record = useMemo(() => saved ?? { ...BLANK, project: listed ?? BLANK.project }, [saved, listed]);
  const edited = useMemo(() => editedProject(record, own), [record, own]);
  const resources = useMemo<readonly EditedResource[]>(
    () => [...editedResources(record, own.files), ...arriving],
    [record, own.files, arriving],
  );
  const colleagues = useSelect('company_users', (users) => users);
  const candidates = useMemo(
    () => (isGuest ? record.project_users : colleagues).filter(({ status }) => status === 'active'),
    [isGuest, record.project_users, colleagues],
  );

  /** Nothing can be changed of a project that is not there yet. */
  const set = <Name extends keyof Changes>(field: Name, value: Changes[Name] | undefined) => {
    // Asked at the call, not taken from the drawing: the record may have come or gone since.
    if (!projectRecords.of(projectId)) return;
    ownChanges.set(projectId, field, value);
    saveSoon(store, projectId);
  };
  const bases = () => basesOf(projectId, record);
  const change = (changes: Partial<ProjectFields>) => {
    const { client_id, client_company_id, ...others } = changes;
    // The two ids make one change, and client_id decides: null counts as a choice, but without
    // client_id the client_company_id is ignored.
    if (client_id !== undefined) {
      // Back means equal to every base, not just to one: with bases that hold clients 4 and 7,
      // choosing 4 stays a change.
      const isBack = bases().every(({ fields }) => sameId(client_id, fields.client_id));
      set('client', isBack ? undefined : { client_id, client_company_id: client_company_id ?? null });
    }
    for (const name of Object.keys(others) as (keyof typeof others)[]) {
      set(name, fieldChange(bases(), name, others[name]!));
    }
  };

  const place = descriptionPlace(projectId);
  const hasChanges = useSyncExternalStore(ownChanges.subscribe, () => ownChanges.hasAny(projectId));
  const isUnsaved = hasChanges || arriving.length > 0;
  // The effect event sees the newest callback without being a dependency, so a parent that passes
  // a new function at each drawing is told at mount and when the value flips, not each time.
  const tellUnsaved = useEffectEvent(() => setProjectUnsaved?.(isUnsaved));
  useLayoutEffect(() => tellUnsaved(), [isUnsaved]);
  const { busy, ...steps } = useProjectSteps({
    projectId,
    name: edited.fields.name,
    isUnsaved,
    // Says that nothing is unsaved although changes may remain: their save has been started just
    // before.
    onLeave: () => setProjectUnsaved?.(false),
    onClose,
  });
  const [viewed, setViewed] = useState<EditedResource>();

  return {
    projectId,
    saved,
    ...loading,
    fields: edited.fields,
    change,
    assigned: edited.assigned,
    setAssigned: (ids) => changeMembers(store, projectId, ids),
    removeMember: (person) => removeMember(store, projectId, person),
    members: record.project_users,
    setMemberRate: (membershipId, rate) => takeRate(store, projectId, membershipId, rate),
    candidates,
    tags: edited.tags,
    setTags: (tags) => set('tags', tagChange(bases(), tags)),
    statusList: edited.statusList,
    setStatusList(values) {
      const before = bases().map((base) => base.statusList);
      set('statusList', listChange(before, values));
    },
    resources,
    addFiles(files) {
      // Other files may have been added or removed during the upload, so the own changes are read
      // here, not taken from `own`: added [a], removed [5] and stored [b] give added [a, b],
      // removed [5]. `set` isn't used, as its check would drop stored files when the record isn't
      // there.
      void uploads.send(projectId, files).then((stored) => {
        if (stored.length === 0) return;
        const { added = [], removed = [] } = ownChanges.of(projectId).files ?? {};
        ownChanges.set(projectId, 'files', { added: [...added, ...stored], removed });
        saveSoon(store, projectId);
      });
    },
    removeFile({ id, token, file_path }) {
      const { added = [], removed = [] } = ownChanges.of(projectId).files ?? {};
      // A file without a token takes nothing out of `added`; compared by token alone, it would
      // take along the others that have none.
      const left = added.filter((file) => file.token !== token || !token);
      // The project may have got it since the person asked to remove it.
      const isSaved = left.length === added.length || projectSaves.underWay(projectId).some((sent) => sent.files);
      // An id is preferred, then the path. With added [a, b], removing b, which has no id, leaves
      // [a] and adds nothing to `gone`, unless a save with files is under way: then b's path goes
      // there, as that save may bring b to the server.
      const gone = [...removed, ...(id ? [id] : isSaved && file_path ? [file_path] : [])];
      // Two empty lists would still be a change, which hasChoices counts as something to send.
      set('files', left.length + gone.length > 0 ? { added: left, removed: gone } : undefined);
    },
    // Edits the saved record itself, not the own changes, so no save is asked for here.
    takeResources: (edit) => projectRecords.change(store, projectId, (now) => withResources(now, edit)),
    openResource: setViewed,
    viewed: { entry: viewed, setEntry: setViewed },
    overrides: edited.overrides,
    globalDefaults: record.global_defaults,
    setOverride: (key, channel, isOn) =>
      set('notifications', notificationChange(bases(), record, own.notifications, key, channel, isOn)),
    isOwner,
    mayEdit: !isGuest && saved !== undefined,
    busy: busy || (isSaving ? 'updating' : ''),
    conflict: useTypedConflict(place, saved && (saved.project.description ?? '')),
    tab,
    selectTab,
    counts,
    setCount: useCallback((of, count) => setCounts((now) => (now[of] === count ? now : { ...now, [of]: count })), []),
    isNarrow,
    embedded,
    save: () => saveProject(store, projectId, { withDescription: true }),
    ...steps,
  };
}
