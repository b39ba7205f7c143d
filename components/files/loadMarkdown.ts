import { readStoredText } from '#core/api/storedFiles.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { getFileMarkdown } from '#core/services/files.ts';
import type { ViewedResource } from './viewedResource.ts';

type MarkdownFile = Pick<ViewedResource, 'id' | 'filename'>;

export interface LoadedMarkdown {
  readonly text: string;
  /** Turns Markdown into HTML for `SafeHtml`. */
  readonly toHtml: (markdown: string) => string;
}

/** Reads a Markdown file, and loads what shows it. Throws with the reason. */
export async function loadMarkdown(file: MarkdownFile): Promise<LoadedMarkdown> {
  const [text, { renderMarkdown }] = await Promise.all([
    readText(file),
    loadOnDemand(() => import('./renderMarkdown.ts')),
  ]);
  return { text, toHtml: renderMarkdown };
}

/** The server knows the newest text of the files that it lets people edit; the others are as they were stored. */
async function readText({ id, filename }: MarkdownFile): Promise<string> {
  const answer = id ? await getFileMarkdown(id) : undefined;
  if (answer?.success && typeof answer.content === 'string') return answer.content;
  if (!filename) throw new Error('No file URL');
  return readStoredText(filename);
}
