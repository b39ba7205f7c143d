import { useEffect, useEffectEvent, useRef } from 'react';
import { findChange } from '#ui/mentions/mentionText.ts';
import { type CodedProject, codesIn, findTitleProject, type NamedProject } from './findTitleProject.ts';
import type { TitleChange } from './TaskTitleMentionsInput.tsx';

/** What a code in the title, or undoing one, makes the task's project. */
interface TitleChoice<P> {
  readonly project: P | undefined;
  readonly isByWord: boolean;
}

interface Taken<P> extends NamedProject<P> {
  /** The title that it was taken from, and the project that the task had then. */
  readonly from: string;
  readonly before: P | undefined;
}

interface LastTyped<P> {
  readonly title?: string;
  /** Codes that the person means as text. */
  readonly asText: ReadonlySet<string>;
  readonly taken?: Taken<P> | undefined;
}

interface TitleProjectOptions<P> {
  /** Those that can be named. */
  readonly projects: readonly P[];
  /** The task's by now. */
  readonly project: P | undefined;
  /** A word at the beginning may replace it. */
  readonly isLoose?: boolean;
  /** Takes the new title, and the project if that becomes another one. */
  readonly onType: (title: string, choice?: TitleChoice<P>) => void;
}

/**
 * Takes project codes out of a title while it is typed, with the very key press that ends them: Enter may come next. What
 * was there before, and a code whose removal is undone, is text. Gives the `onChange` and the `onBlur` of the field.
 */
export function useTitleProject<P extends CodedProject>(
  title: string,
  { projects, project, isLoose = false, onType }: TitleProjectOptions<P>,
) {
  const last = useRef<LastTyped<P>>({ asText: new Set() });
  const hasProjects = projects.length > 0;
  const isChosen = (one: P | undefined) => one?.id === project?.id;

  /** Whether there was a code to take. */
  const take = (typed: string, caret?: number): boolean => {
    const isOurs = last.current.title === title; // else it came back from a draft, or something was picked
    const asText = isOurs ? last.current.asText : codesIn(title);
    const taken = isOurs || title ? last.current.taken : undefined;
    const found = findTitleProject(typed, projects, { project, isLoose, asText, caret });
    // Whoever types it again means the text.
    const isTaken = found !== undefined && !(taken?.code === found.code && isChosen(found.project));
    const left = isTaken ? found.title : typed;
    last.current = {
      title: left,
      asText: hasProjects ? codesIn(left, isTaken ? undefined : caret) : asText,
      taken: isTaken ? { ...found, from: typed, before: project } : typed ? taken : undefined,
    };
    if (isTaken) onType(left, found);
    return isTaken;
  };

  const takeWaiting = useEffectEvent(() => take(title));
  useEffect(() => {
    if (hasProjects) takeWaiting(); // on a fresh page, people type before the projects are there
  }, [hasProjects]);

  return {
    onChange({ target: { value: typed }, isFromHistory }: TitleChange) {
      if (!isFromHistory) {
        const { start, inserted } = findChange(title, typed);
        const isPasted = inserted.length > 1;
        if (!take(typed, isPasted ? undefined : start + inserted.length)) onType(typed);
        return;
      }
      const { taken } = last.current;
      last.current = { title: typed, asText: codesIn(typed), taken };
      if (taken && typed === taken.from && isChosen(taken.project)) {
        onType(typed, { project: taken.before, isByWord: false });
      } else if (taken && typed === taken.title && isChosen(taken.before)) onType(typed, taken);
      else onType(typed);
    },
    onBlur() {
      // Who looks into another window goes on typing.
      if (document.hasFocus()) take(title);
    },
  };
}
