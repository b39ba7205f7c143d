import { isUnanswered } from '#core/api/createOnce.ts';
import { isOutOfReach } from '#core/api/isOutOfReach.ts';
import { stripPendingInlineImages } from '#core/lib/html.ts';
import { turnOfProject } from '#core/projects/turnOfProject.ts';
import type { Project } from '#core/records/project.ts';
import { withoutStandIns } from '#core/records/record.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { loadProjectTasks, type ProjectChanges, updateProject } from '#core/services/projects.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { typedText } from '#core/session/typedText.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { newAttachments } from '../../files/newAttachments.ts';
import type { ProjectRecord } from '../openProject.ts';
import { attachmentsOf, editedResources, type OwnChanges, toRequest } from './changes.ts';
import { descriptionPlace, ownChanges } from './ownChanges.ts';
import { loseProject, projectRecords, toRecord } from './projectRecords.ts';

/** Milliseconds from the last change to its save. */
const REST_MS = 800;

/** What the server is taking, after all that it may have taken without an answer. */
const underWay = new Map<Project['id'], readonly OwnChanges[]>();
/** The last saves that the server did not take. */
const failed = new Map<Project['id'], SaveOptions>();
const timers = new Map<Project['id'], ReturnType<typeof setTimeout>>();
/** How many saves of a project run or wait, and how many the server has taken. */
const saves = new SharedMap<{ readonly running: number; readonly done: number }>();
registerPersonalState(() => {
  for (const timer of timers.values()) clearTimeout(timer);
  timers.clear();
  failed.clear();
  underWay.clear();
  saves.clear();
});

export const projectSaves = {
  subscribe: saves.subscribe,
  isSaving: (projectId: Project['id']) => (saves.now().get(projectId)?.running ?? 0) > 0,
  /** The changes that the server may have before it says so. */
  underWay: (projectId: Project['id']): readonly OwnChanges[] => underWay.get(projectId) ?? [],
  /** Of those that the server has taken. */
  countOf: (projectId: Project['id']) => saves.now().get(projectId)?.done ?? 0,
};

/** Saves the changes once no other follows for a moment. The description waits for its writer. */
export function saveSoon(store: AppStore, projectId: Project['id']): void {
  stopTimer(projectId);
  timers.set(
    projectId,
    setTimeout(() => void saveProject(store, projectId), REST_MS),
  );
}

function stopTimer(projectId: Project['id']): void {
  clearTimeout(timers.get(projectId));
  timers.delete(projectId);
}

interface SaveOptions {
  readonly withDescription?: boolean;
  /** Somebody else tells what could not be saved. */
  readonly isQuiet?: boolean;
}

/**
 * Saves what the person has changed of a project, and only that: all else stays as colleagues have it by now. What changes
 * meanwhile is saved next, also when the project is closed by then. Resolves to whether this is saved.
 */
export async function saveProject(
  store: AppStore,
  projectId: Project['id'],
  { withDescription = false, isQuiet = false }: SaveOptions = {},
): Promise<boolean> {
  stopTimer(projectId);
  count(projectId, 1);
  const answer = await inOwnTurn(turnOfProject(projectId), () => sendAll(store, projectId, withDescription));
  count(projectId, -1, answer.success && answer.isSent ? 1 : 0);
  if (!answer.success) {
    if (answer.signedOut) return false;
    failed.set(projectId, { withDescription });
    if (!isQuiet) toastFailure(answer, 'Failed to update project info.');
    return false;
  }
  failed.delete(projectId);
  if (hasChoices(ownChanges.of(projectId))) saveSoon(store, projectId);
  return true;
}

/** For when the server can be reached again. */
export async function saveFailed(store: AppStore): Promise<void> {
  await Promise.all(
    [...failed].map(([projectId, options]) => saveProject(store, projectId, { ...options, isQuiet: true })),
  );
}

function count(projectId: Project['id'], running: 1 | -1, done = 0): void {
  const before = saves.now().get(projectId) ?? { running: 0, done: 0 };
  // Whoever signs in while a save of the former person runs has none.
  saves.set([projectId, { running: Math.max(0, before.running + running), done: before.done + done }]);
}

const hasChoices = (own: OwnChanges) => Object.keys(own).length > 0;

/** Nothing is sent where nothing is changed. */
interface Sent {
  readonly success: true;
  readonly isSent: boolean;
}

type SaveAnswer = ServiceFailure | Sent;

async function sendAll(store: AppStore, projectId: Project['id'], withDescription: boolean): Promise<SaveAnswer> {
  const own = ownChanges.of(projectId);
  const unsure = projectSaves.underWay(projectId);
  underWay.set(projectId, unsure.includes(own) ? unsure : [...unsure, own]);
  const whole = await send(store, projectId, own, withDescription);
  const answer = isRefusal(whole) ? await sendParts(store, projectId, own, withDescription, whole) : whole;
  if (answer.success || !isUnanswered(answer)) underWay.delete(projectId);
  return answer;
}

/** The server has understood what was sent, and says no. */
const isRefusal = (answer: SaveAnswer): boolean =>
  !answer.success && [400, 403, 409, 413, 422].includes(Number(answer.status));

/** What the server refuses is taken back, and holds nothing else back. A description stays with its writer. */
async function sendParts(
  store: AppStore,
  projectId: Project['id'],
  own: OwnChanges,
  withDescription: boolean,
  refusal: SaveAnswer,
): Promise<SaveAnswer> {
  const parts = Object.entries(own).map(([field, value]): OwnChanges => ({ [field]: value }));
  const hasText = withDescription && typedText.read(descriptionPlace(projectId)) !== undefined;
  const isOnePart = parts.length + Number(hasText) === 1;
  let result: SaveAnswer = { success: true, isSent: true };
  for (const part of hasText ? [...parts, NOTHING] : parts) {
    const answer = isOnePart ? refusal : await send(store, projectId, part, part === NOTHING);
    if (answer.success) continue;
    result = answer;
    if (isRefusal(answer)) ownChanges.settle(projectId, part);
  }
  return result;
}

/** Beside a description. */
const NOTHING: OwnChanges = {};

async function send(
  store: AppStore,
  projectId: Project['id'],
  own: OwnChanges,
  withDescription: boolean,
): Promise<SaveAnswer> {
  const place = descriptionPlace(projectId);
  const readTyped = () => (withDescription ? typedText.read(place)?.text : undefined);
  if (!hasChoices(own) && readTyped() === undefined) return { success: true, isSent: false };

  // The server takes whole lists: they are made of those that it has now.
  const newest = await loadNewest(projectId);
  if (!newest.success) {
    if (!isOutOfReach(newest)) return newest;
    loseProject(store, projectId);
    return { ...newest, status: 404 };
  }
  const record = toRecord(newest);
  projectRecords.take(store, projectId, record);
  const typed = readTyped(); // they may have gone on, or back to what it was
  if (!hasChoices(own) && typed === undefined) return { success: true, isSent: false };
  const theirs = record.project.description ?? '';
  if (typed !== undefined && typedText.isOverrun(place, theirs)) {
    const rest = hasChoices(own) ? await send(store, projectId, own, false) : undefined;
    return rest?.success === false ? rest : { success: false, message: 'Someone else edited this description, too.' };
  }

  if (typed !== undefined) typedText.noteSent(place, typed);
  const description = typed === undefined ? {} : await describe(record, own, typed);
  const changes = { ...toRequest(record, own), ...description };
  if (!isWhole(record, changes)) {
    if (typed !== undefined) typedText.noteSent(place, undefined);
    return { success: false };
  }
  const before = projectRecords.of(projectId);
  const answer = await updateProject({ id: projectId, ...changes });
  if (!answer.success) {
    if (typed !== undefined && !isUnanswered(answer)) typedText.noteSent(place, undefined);
    return answer;
  }

  const later = projectRecords.of(projectId) === before ? undefined : await loadNewest(projectId);
  const said = later?.success ? later : answer;
  // What the answer leaves out stays as it was.
  const { project_users = record.project_users, tags = record.tags } = withoutStandIns(said);
  const project = { ...record.project, ...withoutStandIns(said.project) };
  const { overrides = record.notification_overrides, ...settings } = changes.notifications ?? {};
  projectRecords.take(store, projectId, {
    ...record,
    project,
    project_users,
    tags,
    notification_settings: { ...record.notification_settings, ...settings },
    notification_overrides: overrides,
  });
  ownChanges.settle(projectId, own);
  if (typed !== undefined) typedText.settle(place, typed, project.description ?? '');
  return { success: true, isSent: true };
}

/** Lists are sent whole: whatever the server left out of its answer would be deleted there. */
function isWhole(record: ProjectRecord, { attachments, users, tags }: Omit<ProjectChanges, 'id'>): boolean {
  const known = withoutStandIns(record);
  return (
    (!attachments || 'files' in withoutStandIns(record.project)) &&
    (!users || 'project_users' in known) &&
    (!tags || 'tags' in known)
  );
}

/** Where changes never pause, an answer that lacks the latest is better than none. */
const MOST_ATTEMPTS = 5;

/** Asks once more when something was saved by itself meanwhile, such as a new link: the answer may not know of it. */
async function loadNewest(projectId: Project['id']): ReturnType<typeof loadProjectTasks> {
  for (let attempt = 1; ; attempt++) {
    const before = projectRecords.of(projectId);
    const answer = await loadProjectTasks(projectId);
    if (!answer.success || attempt === MOST_ATTEMPTS || projectRecords.of(projectId) === before) return answer;
  }
}

/** The description as it is sent, with the pictures and links that are new in it. */
async function describe(
  record: ProjectRecord,
  own: OwnChanges,
  typed: string,
): Promise<Pick<ProjectChanges, 'description' | 'attachments'>> {
  const { html: description, stripped } = stripPendingInlineImages(typed);
  if (stripped > 0)
    toastError(
      `${stripped === 1 ? 'A picture' : `${stripped} pictures`} had not been uploaded yet. Paste again and wait a moment before saving.`,
    );
  const files = attachmentsOf(editedResources(record, own.files));
  const found = await newAttachments(description, record.project.description, files);
  return found.length > 0 ? { description, attachments: [...files, ...found] } : { description };
}
