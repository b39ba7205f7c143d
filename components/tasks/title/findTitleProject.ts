import { findProjectByWord } from '#core/lib/titles.ts';
import type { Project } from '#core/records/project.ts';
import { joinAround } from './titleMarkup.ts';

/** A project, as far as typed codes name it. */
export type CodedProject = Pick<Project, 'id' | 'name' | 'acronym' | 'client_id' | 'client_name'>;

export interface NamedProject<P> {
  readonly project: P;
  /** What has named it. */
  readonly code: string;
  /** The rest. */
  readonly title: string;
  /** The first word did, which people also write for other reasons. */
  readonly isByWord: boolean;
}

interface Reading<P> {
  /** The task's project. */
  readonly project?: P | undefined;
  /** Codes that the person means as text. */
  readonly asText?: ReadonlySet<string>;
  /** A first word may replace it. */
  readonly isLoose?: boolean;
  /** Where a word is being typed: a code that reaches there may go on. */
  readonly caret?: number | undefined;
}

/** "APP: " at the very beginning, or ":APP " there or after a blank. */
const CODE = /^([A-Za-z0-9-]+):\s+|(?<!\S):([\p{L}\p{N}-]+)\s/gu;

function readCodes(title: string, caret = -1) {
  return [...title.matchAll(CODE)].flatMap(({ 0: token, 1: first, 2: word = '', index: start }) => {
    const code = token.trim();
    const end = start + code.length;
    return caret > start && caret <= end ? [] : { code, first, word, start, end };
  });
}

/** All codes in a title, whether a project has them or not. */
export const codesIn = (title: string, caret?: number): ReadonlySet<string> =>
  new Set(readCodes(title, caret).map(({ code }) => code));

/** The first project that a code in a title names. A first word has to be a whole acronym. */
export function findTitleProject<P extends CodedProject>(
  title: string,
  projects: readonly P[],
  { project: chosen, isLoose = false, asText, caret }: Reading<P> = {},
): NamedProject<P> | undefined {
  for (const { code, first, word, start, end } of readCodes(title, caret)) {
    if (asText?.has(code) || (first && chosen && !isLoose)) continue;
    const isCode = ({ acronym }: P) => acronym?.toUpperCase() === first?.toUpperCase();
    const project = findProjectByWord(first ?? word, first ? projects.filter(isCode) : projects, chosen);
    if (!project) continue;
    return { project, code, title: joinAround(title.slice(0, start), title.slice(end)), isByWord: first !== undefined };
  }
  return undefined;
}
