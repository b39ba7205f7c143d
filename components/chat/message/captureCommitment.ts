import type { ChatMessage, ChatType } from '#core/records/chat.ts';
import { captureCommitmentFromDirectMessage, captureCommitmentFromTaskMessage } from '#core/services/commitments.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

/** Asks the sender to confirm a message as a promise. The question comes as a message of its own. */
export async function captureCommitment(chat: ChatType, id: ChatMessage['id']): Promise<void> {
  const capture = chat === 'direct' ? captureCommitmentFromDirectMessage : captureCommitmentFromTaskMessage;
  const answer = await capture(id);
  if (!answer.success) toastFailure(answer, "Couldn't capture commitment");
  else if (answer.reused) toastSuccess('Already captured');
}
