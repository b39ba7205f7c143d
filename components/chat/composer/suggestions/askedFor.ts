import { findProjectsByQuery } from '#core/lib/titles.ts';
import type { Project } from '#core/records/project.ts';
import { insert, type TextEdit } from '../textEdit.ts';

/** What somebody is about to name in a message. */
export type Asked = {
  /** Where it begins in the text, and all that is written of it there. */
  readonly start: number;
  readonly typed: string;
  /** The end of it behind "APP:": a task's title, or just what somebody has to say there. */
  readonly title: string;
  /** What it is searched by. Of tasks it is the title, which goes on in the search field. */
  readonly query: string;
} & ({ readonly kind: 'people' | 'projects' } | { readonly kind: 'tasks'; readonly project: Project });

/** Not within an email address. */
const PERSON = /(?<![\p{L}\p{N}._%+-])@([\p{L}\p{M}\p{N}_]*)$/u;
/** "APP:", and the beginning of a task's title; or any other word before a colon. */
const PREFIX = /(?<=^|\s)([a-z][a-z\d-]{0,7}):([^\S\n]*)(\S*)$/i;
/** The letters of a word that names a project without being its code. "Re: invoice" is none. */
const SHORTEST_NAME = 3;
const PROJECT = /(?<=^|\s):([\p{L}\p{M}\p{N}-]*)$/u;

/** Reads it from the text up to the caret. */
export function askedFor(before: string, projects: readonly Project[]): Asked | undefined {
  const person = PERSON.exec(before);
  if (person) return { kind: 'people', ...placeOf(person), title: '', query: person[1]! };

  const prefix = PREFIX.exec(before);
  if (prefix) {
    const [, code = '', gap, title = ''] = prefix;
    const project = projectOfCode(code, projects);
    if (project) return { kind: 'tasks', ...placeOf(prefix), title, query: title, project };
    // Sentences begin like that as well: "Online: the map is there".
    const isSentence = Boolean(gap || title) && code.length < SHORTEST_NAME;
    if (!isSentence && projectsFor(code, projects).length > 0)
      return { kind: 'projects', ...placeOf(prefix), title, query: code.toLowerCase() };
  }

  const project = PROJECT.exec(before);
  return project ? { kind: 'projects', ...placeOf(project), title: '', query: project[1]! } : undefined;
}

/** Only in capitals: "Web: open until six" is a sentence, whatever the project's code is. */
function projectOfCode(code: string, projects: readonly Project[]): Project | undefined {
  if (code !== code.toUpperCase()) return undefined;
  const found = projects.filter(({ acronym }) => acronym === code);
  return found.find(isOpen) ?? found[0];
}

const placeOf = ({ index, 0: typed }: RegExpExecArray) => ({ start: index, typed });

/** All that is written of it by now, in the text and in the search field. */
export const writtenOf = ({ kind, typed, title, query }: Asked) =>
  kind === 'tasks' ? typed.slice(0, typed.length - title.length) + query : typed;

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
