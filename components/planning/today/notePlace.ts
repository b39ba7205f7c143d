import { placeOf } from '#core/session/unsentKinds.ts';

/** Where what is typed into the note for today is kept until the server has it. */
export const TODAY_NOTE = placeOf('todayNote');
