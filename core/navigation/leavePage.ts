import { registerPersonalState } from '../session/personalState.ts';

/**
 * Asks the person whether what they typed may be lost, and goes on when they agree. `isByLink` is true for a link or the
 * program itself, not for Back and forward.
 */
export type Question = (goOn: () => void, isByLink?: boolean) => void;

/** Each with whether what it is about outlives a step within the page. */
const questions = new Map<Question, boolean>();
/** With those that were answered before a step, which the page may not have taken yet. */
const standing = new Set<Question>();
const dialogs = new Set<() => void>();
let isLeaving = false;

/** A lock that is shared by all windows in which something typed would be lost. */
const HELD = 'held windows';
let releaseLock: (() => void) | undefined;

/**
 * Has a question asked before the page is left; before the window closes, the browser asks. What `outlivesViews` stays
 * while the page shows something else of its own, which asks nothing then. Returns the end of it.
 */
export function askBeforeLeaving(question: Question, outlivesViews = false): () => void {
  standing.add(question);
  add(question, outlivesViews);
  return () => {
    standing.delete(question);
    forget(question);
  };
}

function add(question: Question, outlivesViews: boolean): void {
  questions.set(question, outlivesViews);
  if (!releaseLock) {
    const released = new Promise<void>((resolve) => (releaseLock = resolve));
    void navigator.locks?.request(HELD, { mode: 'shared' }, () => released);
  }
  window.addEventListener('beforeunload', holdWindow);
}

function forget(question: Question): void {
  questions.delete(question);
  if (questions.size > 0) return;
  window.removeEventListener('beforeunload', holdWindow);
  releaseLock?.();
  releaseLock = undefined;
}

const questionsBefore = (isWithinPage: boolean) =>
  [...questions].flatMap(([question, outlivesViews]) => (isWithinPage && outlivesViews ? [] : question));

const holdWindow = (event: Event) => event.preventDefault();

/** False once the person has agreed to lose what the question is about. */
export function isStillAsked(question: Question): boolean {
  return questions.has(question);
}

/** Whether something typed would be lost with the page, or with what it shows now. */
export function isPageHeld(isWithinPage = false): boolean {
  return questionsBefore(isWithinPage).length > 0;
}

/** Whether something typed would be lost in another window if that went, too, as it does at a sign-out. */
export async function isOtherWindowHeld(): Promise<boolean> {
  const locks = await navigator.locks?.query();
  const held = locks?.held?.filter(({ name }) => name === HELD) ?? [];
  return held.length > (questions.size > 0 ? 1 : 0);
}

/** Has a dialog closed when the page below it is left. Returns the end of it. */
export function closeOnLeaving(close: () => void): () => void {
  dialogs.add(close);
  return () => void dialogs.delete(close);
}

/** Whether a step to another page is being taken: it closes what is open, which need not change the address any more. */
export const isPageBeingLeft = () => isLeaving;

/** It may still end where it began, such as by a refusal: then it resolves to false. */
type Step = () => void | Promise<boolean>;

/**
 * Takes a step to another page, or to another view within it, at once unless something typed would be lost. The open dialogs
 * make way. What the page holds beside its present view has a question of its own: the person doesn't see it there.
 */
export function leavePage(step: Step, isByLink = false, isWithinPage = false): void {
  if (isLeaving) return void step(); // the router's part of a step that was begun elsewhere
  const open = [...dialogs]; // without that of the question
  const leave = () => {
    const answered = questionsBefore(isWithinPage).map((question) => [question, questions.get(question)!] as const);
    isLeaving = true;
    try {
      for (const [question] of answered) forget(question);
      for (const close of open.toReversed()) close();
      void step()?.then((isTaken) => {
        if (isTaken) return;
        for (const [question, outlivesViews] of answered) if (standing.has(question)) add(question, outlivesViews);
      });
    } finally {
      isLeaving = false;
    }
  };
  const leaveRest = () => {
    const outliving = questionsBefore(isWithinPage).findLast((question) => questions.get(question));
    if (outliving && outliving !== latest) outliving(leave, isByLink);
    else leave();
  };
  const latest = questionsBefore(isWithinPage).at(-1);
  if (latest) latest(leaveRest, isByLink);
  else leave();
}

// Whoever signs out is led on unasked.
registerPersonalState(() => {
  standing.clear();
  for (const question of questions.keys()) forget(question);
});
