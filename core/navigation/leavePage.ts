import { registerPersonalState } from '../session/personalState.ts';

/**
 * Asks the person whether what they typed may be lost, and goes on when they agree. `isByLink` is true for a link or the
 * program itself, not for Back and forward.
 */
export type Question = (goOn: () => void, isByLink?: boolean) => void;

const questions = new Set<Question>();
const dialogs = new Set<() => void>();
let isLeaving = false;

/** Has a question asked before the page is left; before the window closes, the browser asks. Returns the end of it. */
export function askBeforeLeaving(question: Question): () => void {
  questions.add(question);
  window.addEventListener('beforeunload', holdWindow);
  return () => {
    questions.delete(question);
    if (questions.size === 0) window.removeEventListener('beforeunload', holdWindow);
  };
}

const holdWindow = (event: Event) => event.preventDefault();

/** False once the person has agreed to lose what the question is about. */
export function isStillAsked(question: Question): boolean {
  return questions.has(question);
}

/** Whether something typed would be lost with the page. */
export function isPageHeld(): boolean {
  return questions.size > 0;
}

/** Has a dialog closed when the page below it is left. Returns the end of it. */
export function closeOnLeaving(close: () => void): () => void {
  dialogs.add(close);
  return () => void dialogs.delete(close);
}

/** Whether a step to another page is being taken: it closes what is open, which need not change the address any more. */
export const isPageBeingLeft = () => isLeaving;

/** Takes a step to another page, at once unless something typed would be lost. The open dialogs make way. */
export function leavePage(step: () => void, isByLink = false): void {
  if (isLeaving) return step(); // the router's part of a step that was begun elsewhere
  const open = [...dialogs]; // without that of the question
  const leave = () => {
    isLeaving = true;
    try {
      forgetQuestions();
      for (const close of open.toReversed()) close();
      step();
    } finally {
      isLeaving = false;
    }
  };
  const latest = [...questions].at(-1);
  if (latest) latest(leave, isByLink);
  else leave();
}

function forgetQuestions(): void {
  questions.clear();
  window.removeEventListener('beforeunload', holdWindow);
}
registerPersonalState(forgetQuestions); // whoever signs out is led on unasked
