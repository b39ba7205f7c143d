import { useEffect, useEffectEvent, useRef } from 'react';
import { type CodedProject, detectSearchedProject, type NamedProject } from './detectSearchedProject.ts';

interface DetectionOptions {
  /** There is a project already, which a word at the beginning must not replace. */
  readonly isChosen?: boolean;
}

/**
 * Watches a search for a project code at either end: gives the project to `onProject` and the text without the code to
 * `setText`. The same project comes only once until the text has been empty.
 */
export function useSearchedProject<P extends CodedProject>(
  text: string,
  setText: (text: string) => void,
  projects: readonly P[],
  onProject: (project: P) => void,
  { isChosen = false }: DetectionOptions = {},
): void {
  const lastId = useRef<P['id']>(undefined);
  /** The code was all there was: whoever types it again, or takes its removal back, means the text. */
  const wasOnlyCode = useRef(false);
  const detect = useEffectEvent(() => detectSearchedProject(text, projects, isChosen));
  const report = useEffectEvent(({ project, title }: NamedProject<P>) => {
    setText(title);
    onProject(project);
  });
  useEffect(() => {
    if (!text && !wasOnlyCode.current) lastId.current = undefined;
    wasOnlyCode.current = false;
    const found = detect();
    if (!found || found.project.id === lastId.current) return;
    lastId.current = found.project.id;
    wasOnlyCode.current = !found.title;
    report(found);
  }, [text, projects]);
}
