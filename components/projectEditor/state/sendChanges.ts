import { isOutOfReach } from '#core/api/isOutOfReach.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { stripPendingInlineImages } from '#core/lib/html.ts';
import type { Project } from '#core/records/project.ts';
import { withoutStandIns } from '#core/records/record.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { loadProjectTasks, type ProjectChanges, updateProject } from '#core/services/projects.ts';
import { typedText } from '#core/session/typedText.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { newAttachments } from '../../files/newAttachments.ts';
import type { ProjectRecord } from '../openProject.ts';
import { attachmentsOf, editedResources, type OwnChanges, toRequest } from './changes.ts';
import { giveRatesBack } from './memberRates.ts';
import { descriptionPlace, ownChanges } from './ownChanges.ts';
import { loseProject, projectRecords, toRecord } from './projectRecords.ts';

/** Nothing is sent where nothing is changed. */
interface Sent {
  readonly success: true;
  readonly isSent: boolean;
}

export type SaveAnswer = ServiceFailure | Sent;

export const hasChoices = (own: OwnChanges) => Object.keys(own).length > 0;

/** Sends changes of a project, with its description when that is wanted and typed. */
export async function sendChanges(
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
    const rest = hasChoices(own) ? await sendChanges(store, projectId, own, false) : undefined;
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
  if (typed !== undefined) typedText.settle(place, typed, project.description ?? '');
  const rated = await giveRatesBack(store, projectId, own.assigned?.former);
  if (!rated.success) return rated;
  ownChanges.settle(projectId, own);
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
