import { readStoredText } from '#core/api/storedFiles.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getFileMarkdown } from '#core/services/files.ts';
import type { ViewedResource } from '../viewedResource.ts';

type MarkdownFile = Pick<ViewedResource, 'id' | 'filename'>;

export interface LoadedMarkdown {
  readonly text: string;
  /** Turns Markdown into HTML for `SafeHtml`. */
  readonly toHtml: (markdown: string) => string;
}

/** Reads a Markdown file, and loads what shows it. */
export async function loadMarkdown(file: MarkdownFile, signal: AbortSignal): Promise<ServiceResult<LoadedMarkdown>> {
  const [answer, { renderMarkdown }] = await Promise.all([
    readMarkdown(file, signal),
    loadOnDemand(() => import('./renderMarkdown.ts')),
  ]);
  return answer.success ? { success: true, text: answer.text, toHtml: renderMarkdown } : answer;
}

/**
 * The server knows the newest text of the files that it lets people edit; the others are as they were stored. Where it says
 * nothing, the stored file will do for reading, but not where `isForSaving`: it may be an older one.
 */
export async function readMarkdown(
  { id, filename }: MarkdownFile,
  signal: AbortSignal,
  isForSaving = false,
): Promise<ServiceResult<{ text: string }>> {
  const answer = id ? await getFileMarkdown(id, signal) : undefined;
  if (isForSaving && answer?.success === false) return answer;
  if (answer?.success && typeof answer.content === 'string') return { success: true, text: answer.content };
  if (!filename) return { success: false, message: 'No file URL' };
  return readStoredText(filename, signal);
}
