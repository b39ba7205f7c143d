import { isUnanswered } from '#core/api/isUnanswered.ts';
import { turnOfProject } from '#core/projects/turnOfProject.ts';
import type { Project } from '#core/records/project.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { typedText } from '#core/session/typedText.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { OwnChanges } from './changes.ts';
import { descriptionPlace, ownChanges } from './ownChanges.ts';
import { hasChoices, type SaveAnswer, sendChanges } from './sendChanges.ts';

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

async function sendAll(store: AppStore, projectId: Project['id'], withDescription: boolean): Promise<SaveAnswer> {
  const own = ownChanges.of(projectId);
  const unsure = projectSaves.underWay(projectId);
  underWay.set(projectId, unsure.includes(own) ? unsure : [...unsure, own]);
  const whole = await sendChanges(store, projectId, own, withDescription);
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
    const answer = isOnePart ? refusal : await sendChanges(store, projectId, part, part === NOTHING);
    if (answer.success) continue;
    result = answer;
    if (isRefusal(answer)) ownChanges.settle(projectId, part);
  }
  return result;
}

/** Beside a description. */
const NOTHING: OwnChanges = {};
