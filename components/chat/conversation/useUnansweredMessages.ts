import { useSaveLeft } from '#ui/hooks/useSaveLeft.ts';
import { unansweredMessages } from './unansweredMessages.ts';

/** Sends the messages that got no answer as soon as the server can be reached again. No chat need be open. */
export function useUnansweredMessages(): void {
  useSaveLeft(() => unansweredMessages.retryAll());
}
