import { hasScreenKeyboard } from '#ui/keyboard/hasScreenKeyboard.ts';
import { rememberOpener } from '#ui/overlay/openers.ts';
import { newNote } from './newNote.ts';

let composed: Promise<unknown> = Promise.resolve();

/** Resolves when no word is under way in a field of the new note: it would be torn apart if the focus went on. */
export const whenComposed = () => composed;

/** For a field whose focus goes on by itself. Returns the end of it. */
export function watchComposing(field: HTMLTextAreaElement): () => void {
  let end = () => {};
  field.addEventListener('compositionstart', () => (composed = new Promise<void>((resolve) => (end = resolve))));
  field.addEventListener('compositionend', () => end());
  return () => end();
}

/** Letters behind the caret in the field that the focus has left for the note. */
let lettersBehind: number | undefined;

/** For a field that goes away: whoever writes in it goes on at the same place in the timer's note. */
export function leaveCaret(field: HTMLTextAreaElement): void {
  const isStarted = newNote.now() === undefined;
  if (isStarted && document.activeElement === field) lettersBehind = field.value.length - field.selectionEnd;
}

/** None when nobody wrote ahead. */
export function takeCaret(): number | undefined {
  const taken = lettersBehind;
  lettersBehind = undefined;
  return taken;
}

export const isTypingAhead = () => document.activeElement?.matches('[data-type-ahead]') ?? false;

/**
 * Takes what is typed for a new timer until the drawer with its note is there, whose code may still have to come.
 * Resolves when the focus has gone on.
 */
export function typeAhead(): Promise<void> {
  if (hasScreenKeyboard()) return Promise.resolve();
  const field = document.createElement('textarea');
  field.className = 'sr-only';
  field.ariaLabel = 'Note';
  field.dataset.typeAhead = '';
  field.value = newNote.now() ?? '';
  field.addEventListener('input', () => newNote.write(field.value));
  watchComposing(field);
  rememberOpener(field, document.activeElement);
  document.body.append(field);
  field.focus({ preventScroll: true });
  return new Promise((resolve) => {
    field.addEventListener('blur', ({ relatedTarget }) => {
      if (document.activeElement === field) return; // only the window was left
      if (relatedTarget instanceof HTMLElement && relatedTarget.tabIndex < 0) return field.focus(); // an empty drawer
      field.remove();
      resolve();
    });
  });
}
