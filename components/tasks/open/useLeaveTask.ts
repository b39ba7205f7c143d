import { useContext, useEffect, useEffectEvent, useLayoutEffect, useRef, useSyncExternalStore } from 'react';
import { isSameDescription } from '#core/lib/sameDescription.ts';
import { askBeforeLeaving } from '#core/navigation/leavePage.ts';
import type { Task } from '#core/records/task.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import type { AppState } from '#core/store/state.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { askToChoose } from '#ui/dialogs/askToChoose.tsx';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { findUndecided } from './findUndecided.ts';
import { ownFiles } from './ownFiles.ts';
import { ALL_PARTS, discardParts, saveAgain, saveTask } from './saveTask.ts';
import { type Part, taskSaves } from './taskSaves.ts';
import { TEXT_NAMES, typedIn } from './typedTexts.ts';

/** What leads away from a task; each may be asked for while the question is open. */
type Way = 'page' | 'task';

/**
 * Guards every way out of an open task. What is typed or added is saved as it goes; about an edited description, and what
 * could not be saved, the person decides. Returns what takes a step away from it.
 */
export function useLeaveTask(id: Task['id'], saved: Task | undefined, embedded: boolean): (step: () => void) => void {
  const store = useContext(StoreContext)!;
  const steps = useRef<Partial<Record<Way, () => void>>>(undefined);

  const leave = (step: () => void, way: Way = 'task') => {
    const undecided = findUndecided(id, saved);
    if (undecided.length === 0) {
      if (saved) void saveTask(store, id);
      return step();
    }
    const isAsked = steps.current !== undefined;
    steps.current = { ...steps.current, [way]: step };
    if (!isAsked) void ask(undecided);
  };
  const ask = async (undecided: readonly Part[]) => {
    const answer = await (saved?.deleted_at ? askToGiveUp(undecided) : askToSave(undecided));
    const { task, page } = steps.current ?? {};
    steps.current = undefined;
    if (!answer) return;
    if (answer === 'discard') discardParts(id, undecided);
    void saveAgain(store, id);
    task?.();
    page?.();
  };
  const onLeave = useEffectEvent(leave);
  const mustAsk = useEffectEvent(() => findUndecided(id, saved).length > 0);

  const isHeld = useSyncExternalStore(subscribe, () => isLostWithPage(id, saved));
  useLayoutEffect(() => {
    if (!isHeld) return undefined;
    return askBeforeLeaving((goOn) => onLeave(goOn, 'page'));
  }, [isHeld]);

  useEffect(() => {
    const guard = (goOn: () => void) => {
      if (!mustAsk()) return true;
      onLeave(goOn);
      return false;
    };
    const place = embedded ? 'view' : 'above';
    store.registerCloseGuard(guard, place);
    // A view beside the chats goes with them.
    const isAttached = store.now().currentView?.position === 'attached';
    const letGo = !embedded
      ? holdValue(store, 'editTaskId', id, guard)
      : isAttached
        ? holdValue(store, 'chatDrawerOpen', true, guard)
        : undefined;
    return () => {
      store.registerCloseGuard(undefined, place);
      letGo?.();
    };
  }, [store, id, embedded]);

  // Whatever has closed it. What nobody was asked about waits for the next opening.
  const saveRest = useEffectEvent(() => {
    if (!saved || saved.deleted_at || !store.now().userData) return;
    const undecided = findUndecided(id, saved);
    const rest = ALL_PARTS.filter((part) => !undecided.includes(part));
    void saveTask(store, id, rest);
  });
  useEffect(() => () => saveRest(), []);

  return leave;
}

/** Keeps a value of the state, on which the view stands, until the guard lets it change. Returns the end of it. */
function holdValue<Key extends 'editTaskId' | 'chatDrawerOpen'>(
  store: AppStore,
  key: Key,
  kept: AppState[Key],
  guard: (goOn: () => void) => boolean,
): () => void {
  let isKept = store.now()[key] === kept;
  return store.onValue(key, (value) => {
    const next = value as AppState[Key];
    const wasKept = isKept;
    isKept = next === kept;
    const change = () => store.setItemFn<string>(key, () => next);
    if (wasKept && !isKept && !guard(change)) store.setItemFn<string>(key, () => kept);
  });
}

function subscribe(listener: () => void): () => void {
  const ends = [unsentTexts, taskSaves, ownFiles].map((source) => source.subscribe(listener));
  return () => ends.forEach((end) => end());
}

/** What is on its way may not arrive when the page goes. Short texts are sent by the next one. */
function isLostWithPage(id: Task['id'], saved: Task | undefined): boolean {
  if (ownFiles.of(id).added.length > 0 || findUndecided(id, saved).length > 0) return true;
  return saved !== undefined && !isSameDescription(typedIn(id).detail ?? saved.detail, saved.detail);
}

const askToSave = (undecided: readonly Part[]) =>
  askToChoose({
    ...wordsFor(undecided),
    answers: { discard: 'Discard', save: 'Save' },
    cancelLabel: 'Keep editing',
  });

/** The task was deleted meanwhile. */
async function askToGiveUp(undecided: readonly Part[]): Promise<'discard' | undefined> {
  const isSure = await confirmed({
    title: titleFor(undecided),
    message: "The task was deleted, so this can't be saved any more. Copy what you want to keep.",
    confirmLabel: 'Discard',
    cancelLabel: 'Go back',
  });
  return isSure ? 'discard' : undefined;
}

const titleFor = (undecided: readonly Part[]) =>
  `Unsaved ${undecided.map((part) => (part === 'files' ? 'files' : TEXT_NAMES[part])).join(', ')}`;

function wordsFor(undecided: readonly Part[]): { readonly title: string; readonly message: string } {
  if (undecided.join() === 'detail') {
    return {
      title: titleFor(undecided),
      message: "You've edited the description but haven't saved it. Everything else was saved automatically.",
    };
  }
  return {
    title: titleFor(undecided),
    message: `The server doesn't have this yet. Everything else was saved automatically.`,
  };
}
