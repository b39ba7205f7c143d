import { useEffect, useEffectEvent, useRef } from 'react';
import { detectTitleProject, type CodedProject } from './detectTitleProject.ts';

/**
 * Watches a title for a project code at either end: gives the project to `onProject` and the title without the code to
 * `setText`. The same project comes only once until the title has been empty.
 */
export function useTitleProjectDetection<P extends CodedProject>(
  text: string,
  setText: (text: string) => void,
  projects: readonly P[],
  onProject: (project: P) => void,
  { enabled = true }: { readonly enabled?: boolean } = {},
): void {
  const lastId = useRef<P['id']>(undefined);
  /** The code was all there was: whoever types it again, or takes its removal back, means the text. */
  const wasOnlyCode = useRef(false);
  const report = useEffectEvent((project: P, title: string) => {
    setText(title);
    onProject(project);
  });
  useEffect(() => {
    if (!text && !wasOnlyCode.current) lastId.current = undefined;
    wasOnlyCode.current = false;
    const found = enabled ? detectTitleProject(text, projects) : undefined;
    if (!found || found.project.id === lastId.current) return;
    lastId.current = found.project.id;
    wasOnlyCode.current = !found.title;
    report(found.project, found.title);
  }, [text, projects, enabled]);
}
