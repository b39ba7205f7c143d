import { findProjectByWord } from '#core/lib/titles.ts';
import type { Project } from '#core/records/project.ts';
import { joinAround } from './titleMarkup.ts';

/** A project, as far as typed codes name it. */
export type CodedProject = Pick<Project, 'id' | 'name' | 'acronym' | 'client_name'>;

export interface NamedProject<P> {
  readonly project: P;
  /** What has named it. */
  readonly code: string;
  /** The rest. */
  readonly title: string;
  /** The first word did, which people also write for other reasons. */
  readonly isByWord: boolean;
}

interface Reading {
  /** Codes that the person means as text. */
  readonly asText?: ReadonlySet<string>;
  /** There is a project, which a first word must not replace. */
  readonly isChosen?: boolean;
  /** Where a word is being typed: a code that reaches there may go on. */
  readonly caret?: number | undefined;
}

/** "APP: " at the very beginning, or ":APP " there or after a blank. */
const CODE = /^([A-Za-z0-9-]+):\s+|(?<!\S):([\p{L}\p{N}-]+)\s/gu;

export const codesIn = (title: string): ReadonlySet<string> =>
  new Set([...title.matchAll(CODE)].map(([token]) => token.trim()));

/** The first project that a code in a title names. A first word has to be a whole acronym. */
export function findTitleProject<P extends CodedProject>(
  title: string,
  projects: readonly P[],
  { asText, isChosen = false, caret }: Reading = {},
): NamedProject<P> | undefined {
  for (const { 0: token, 1: first, 2: word = '', index } of title.matchAll(CODE)) {
    const code = token.trim();
    const end = index + code.length;
    if (asText?.has(code) || (first && isChosen) || (caret !== undefined && caret > index && caret <= end)) continue;
    const project = first
      ? projects.find(({ acronym }) => acronym?.toUpperCase() === first.toUpperCase())
      : findProjectByWord(word, projects);
    if (!project) continue;
    return { project, code, title: joinAround(title.slice(0, index), title.slice(end)), isByWord: first !== undefined };
  }
  return undefined;
}
