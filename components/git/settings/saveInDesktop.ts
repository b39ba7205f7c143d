import type { Answer } from '#core/desktop/messages.ts';
import { errorMessage } from '#core/errors/errorText.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';

/** Says whether the desktop program has kept a setting. Older programs cannot be asked to keep every one. */
export async function saveInDesktop(
  request: Promise<Answer> | undefined,
  success: string,
  refusal?: string,
): Promise<boolean> {
  try {
    const answer = await request;
    if (!answer) return false;
    if (answer.success) toastSuccess(success);
    else toastError(refusal ?? `Failed to save: ${answer.error}`);
    return answer.success;
  } catch (error) {
    toastError(`Error saving: ${errorMessage(error)}`);
    return false;
  }
}
