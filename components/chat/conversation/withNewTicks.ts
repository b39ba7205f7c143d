import { isTicked, toggleCheckbox } from '../message/toggleCheckbox.ts';

/**
 * An edited text with the boxes that others have ticked or cleared since the edit was begun, on each line that it leaves as
 * it was. `newest` is what the server has now.
 */
export function withNewTicks(edited: string, begun: string, newest: string): string {
  return begun.split('\n').reduce((text, _, line) => {
    const now = isTicked(newest, line, begun);
    if (now === undefined || now === isTicked(begun, line)) return text;
    return toggleCheckbox(text, line, now, begun) ?? text;
  }, edited);
}
