import { registerPersonalState } from '#core/session/personalState.ts';
import { SharedMap } from '#core/store/SharedMap.ts';

/** The last try to save a note; none once the server has it. */
interface NoteSave {
  /** What was typed by then. */
  readonly text: string;
  /** Resolves to whether it is saved; none after a failure. */
  readonly saving?: Promise<boolean>;
}

/** By the place of the note. */
export const noteSaves = new SharedMap<NoteSave>();
registerPersonalState(noteSaves.clear);
