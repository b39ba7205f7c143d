import type { ProjectResource } from '#core/records/project.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { saveFileMarkdown } from '#core/services/files.ts';
import { saveTypedText } from '#core/session/saveTypedText.ts';
import type { ViewedResource } from '../viewedResource.ts';
import { readMarkdown } from './loadMarkdown.ts';

type SavedFile = Pick<ViewedResource, 'filename'> & Pick<ProjectResource, 'id'>;

/** Saves what is typed at a place into its file. Resolves to what the file says then. */
export function saveMarkdown(file: SavedFile, place: string): Promise<ServiceResult<{ text: string }>> {
  return saveTypedText(
    place,
    () => readMarkdown(file, new AbortController().signal, true),
    (text) => saveFileMarkdown(file.id, text),
  );
}
