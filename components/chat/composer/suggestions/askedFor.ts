import { findProjectsByQuery } from '#core/lib/titles.ts';
import type { Project } from '#core/records/project.ts';
import { insert, type TextEdit } from '../textEdit.ts';

/** What somebody is about to name in a message. */
export type Asked = {
  /** Where it begins in the text, and all that is written of it there. */
  readonly start: number;
  readonly typed: string;
  /** What it is searched by. */
  readonly query: string;
} & ({ readonly kind: 'people' | 'projects' } | { readonly kind: 'tasks'; readonly project: Project });

/** Not within an email address. */
const PERSON = /(?<![\p{L}\p{N}._%+-])@([\p{L}\p{M}\p{N}_]*)$/u;
/** "APP:", and the beginning of a task's title. */
const PREFIX = /(?<=^|\s)([a-z][a-z\d-]{0,7}):[^\S\n]*(\S*)$/i;
const PROJECT = /(?<=^|\s):([\p{L}\p{M}\p{N}-]*)$/u;

/** Reads it from the text up to the caret. */
export function askedFor(before: string, projects: readonly Project[]): Asked | undefined {
  const person = PERSON.exec(before);
  if (person) return { kind: 'people', ...placeOf(person), query: person[1]! };

  const prefix = PREFIX.exec(before);
  if (prefix) {
    const [, code = '', title = ''] = prefix;
    const found = findProjectsByQuery(code, projects);
    const [best] = found;
    if (best && (best.rank === 0 || found.length === 1))
      return { kind: 'tasks', ...placeOf(prefix), project: best.project, query: title };
    if (found.some(({ project }) => isOpen(project)))
      return { kind: 'projects', ...placeOf(prefix), query: code.toLowerCase() };
  }

  const project = PROJECT.exec(before);
  return project ? { kind: 'projects', ...placeOf(project), query: project[1]! } : undefined;
}

const placeOf = ({ index, 0: typed }: RegExpExecArray) => ({ start: index, typed });

/** Puts the choice in place of what asked for it, or at the end of a text that has changed since. */
export function answerAsked(text: string, { start, typed }: Asked, chosen: string): TextEdit {
  if (text.startsWith(typed, start)) return insert({ start, end: start + typed.length }, chosen);
  const end = { start: text.length, end: text.length };
  return insert(end, /(^|\s)$/.test(text) ? chosen : ` ${chosen}`);
}

/** What can be referred to: with a query, the best match first. */
export function projectsFor(query: string, projects: readonly Project[]): readonly Project[] {
  const open = projects.filter(isOpen);
  return query ? findProjectsByQuery(query, open).map(({ project }) => project) : open;
}

const isOpen = ({ status }: Project) => !status || status === 'open';
