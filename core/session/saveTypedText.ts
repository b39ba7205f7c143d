import { isUnanswered } from '../api/isUnanswered.ts';
import type { ServiceResult } from '../records/result.ts';
import { typedText } from './typedText.ts';

/**
 * Saves what is typed at a place, unless somebody else has changed that text since it was begun. Resolves to what the
 * server says then; what is typed stays until it says just that.
 */
export async function saveTypedText(
  place: string,
  read: () => Promise<ServiceResult<{ text: string }>>,
  save: (text: string) => Promise<ServiceResult<object>>,
): Promise<ServiceResult<{ text: string }>> {
  const newest = await read();
  const text = typedText.read(place)?.text;
  if (!newest.success || text === undefined || typedText.isOverrun(place, newest.text)) return newest;
  typedText.typeOver(place, newest.text);
  typedText.noteSent(place, text);
  const answer = await save(text);
  if (answer.success) {
    typedText.settle(place, text, text);
    return { success: true, text };
  }
  if (!isUnanswered(answer)) typedText.noteSent(place, undefined);
  return answer;
}
