import type { Answer } from '#core/desktop/messages.ts';

/** What the desktop program answers; nothing when it cannot be asked, or when it fails, which is only noted. */
export async function readFromDesktop<Fields extends object>(
  ask: () => Promise<Answer<Fields>> | undefined,
  complaint: string,
): Promise<Fields | undefined> {
  try {
    const answer = await ask();
    if (answer?.success !== false) return answer;
    console.error(complaint, answer.error);
  } catch (error) {
    console.error(complaint, error);
  }
  return undefined;
}
