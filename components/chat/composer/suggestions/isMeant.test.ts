/*
 * Plays through what Enter does behind a typed text. Each text goes through askedFor, then the
 * people or projects that could be offered go through isMeant, and the outcome is put into words
 * for the table to compare.
 */
import { expect, test } from 'vitest';
import { sampleProject } from '#testing/samples/project.ts';
import { askedFor, projectsFor } from './askedFor.ts';
import { isMeant } from './isMeant.ts';

/**
 * The fourth project begins with 30, the digits typed in "À 10 :30". That row still sends, because
 * isMeant wants a letter followed by a letter or digit.
 */
const projects = [
  sampleProject({ id: '1', acronym: 'KES', name: 'Kestrel shop', client_name: 'Dunes' }),
  sampleProject({ id: '2', acronym: 'KESW', name: 'Kestrel website', client_name: 'Dunes' }),
  sampleProject({ id: '3', acronym: 'BIR', name: 'Shop care', client_name: 'Réunion' }),
  sampleProject({ id: '4', acronym: '', name: '30 days', client_name: null }),
];
const names = ['Matthew Small', 'Zoë Anne-Marie', 'Priya', '张伟'];

/** What Enter does behind a text without an arrow key: takes a suggestion, or sends. */
function enterBehind(text: string): string {
  const asked = askedFor(text, projects);
  if (!asked) return 'sends';
  if (asked.kind === 'tasks') return `refers to ${asked.project.acronym}`;
  // People come in unfiltered: isMeant itself passes over names in which no word begins with the
  // query.
  const found = asked.kind === 'people' ? names.map((name) => ({ name })) : projectsFor(asked.query, projects);
  const taken = found.find((option) => isMeant(asked, option));
  return taken ? `takes ${taken.name}` : 'sends';
}

test.each([
  ['Great :D', 'sends'],
  ['Great :-D', 'sends'],
  ['Voici la liste :', 'sends'],
  ['À 10 :30', 'sends'],
  ['At 10:30', 'sends'],
  ['See :k', 'sends'],
  ['See :ke', 'takes Kestrel shop'],
  ['Kestrel:', 'sends'],
  ['Kestrel: done', 'sends'],
  ['This is for the shop:', 'sends'],
  ['Shop: closed', 'sends'],
  ['Dunes: the new map is there', 'sends'],
  ['Kes: done', 'sends'],
  ['KES:', 'refers to KES'],
  ['KES: done', 'refers to KES'],
  ['Re: invoice', 'sends'],
  ['K: see above', 'sends'],
  ['http://kes.example', 'sends'],
  ['Thanks @', 'sends'],
  ['Thanks @th', 'sends'],
  ['Thanks @all', 'sends'],
  ['Thanks @marie', 'takes Zoë Anne-Marie'],
  ['Thanks @priya', 'sends'],
  ['Thanks @Zoë Anne-Marie', 'sends'],
  ['谢谢 @张', 'takes 张伟'],
  ['谢谢 @伟', 'takes 张伟'],
  ['Write to sam@pri', 'sends'],
])('Enter behind %j %s', (text, result) => expect(enterBehind(text)).toBe(result));
