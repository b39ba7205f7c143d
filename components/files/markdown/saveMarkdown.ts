import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { ProjectResource } from '#core/records/project.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { saveFileMarkdown } from '#core/services/files.ts';
import { typedText } from '#core/session/typedText.ts';
import type { ViewedResource } from '../viewedResource.ts';
import { readMarkdown } from './loadMarkdown.ts';

type SavedFile = Pick<ViewedResource, 'filename'> & Pick<ProjectResource, 'id'>;

/**
 * Saves what is typed at a place into its file, unless somebody else has changed that since it was opened. Resolves to what
 * the file says then; what is typed stays until it says just that.
 */
export async function saveMarkdown(file: SavedFile, place: string): Promise<ServiceResult<{ text: string }>> {
  const newest = await readMarkdown(file, new AbortController().signal, true);
  const text = typedText.read(place)?.text;
  if (!newest.success || text === undefined || typedText.isOverrun(place, newest.text)) return newest;
  typedText.typeOver(place, newest.text);
  typedText.noteSent(place, text);
  const answer = await saveFileMarkdown(file.id, text);
  if (answer.success) {
    typedText.settle(place, text, text);
    return { success: true, text };
  }
  if (!isUnanswered(answer)) typedText.noteSent(place, undefined);
  return answer;
}
