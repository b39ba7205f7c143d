/** How the places of `unsentTexts` begin that belong to a conversation. */
const STARTS = ['chat ', 'formatted chat ', 'message ', 'edited message '];

/** Whether something was typed in a conversation, where it waits until the person is back in that company. */
export const isChatPlace = (place: string) => STARTS.some((start) => place.startsWith(start));
