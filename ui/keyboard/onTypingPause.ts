import { isEditable } from './isEditable.ts';

const PAUSE_MS = 1000;

/** Calls back once, when nobody has pressed a key for a moment. Returns the end of the waiting. */
export function onTypingPause(callback: () => void): () => void {
  let waiting: ReturnType<typeof setTimeout>;
  const end = () => {
    clearTimeout(waiting);
    window.removeEventListener('keydown', wait, true);
  };
  const wait = () => {
    clearTimeout(waiting);
    waiting = setTimeout(() => {
      end();
      callback();
    }, PAUSE_MS);
  };
  wait();
  window.addEventListener('keydown', wait, true);
  return end;
}

/** For a dialog that opens by itself: resolves when it swallows no letters that are meant for the field in focus. */
export async function whenNobodyWrites(): Promise<void> {
  if (isEditable(document.activeElement)) await new Promise<void>((resolve) => void onTypingPause(resolve));
}
