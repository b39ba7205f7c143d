/*
 * Runs lostByMove over bare, tagged and billed tasks: one task reads "It loses", several "They
 * lose", where a single tagged or billed one is enough.
 */
import { expect, test } from 'vitest';
import { lostByMove } from './lostByMove.ts';

const bare = { tags: [], project_contract_id: null };
const tagged = { ...bare, tags: [{ id: 3, title: 'Map', project_id: 'p1' }] };
const billed = { ...bare, project_contract_id: 4 };

test.each([
  [[bare, bare], ''],
  [[tagged], 'It loses its tags.'],
  [[{ ...tagged, ...{ project_contract_id: 4 } }], 'It loses its tags and its contract.'],
  [[bare, billed], 'They lose their contracts.'],
  [[tagged, billed], 'They lose their tags and contracts.'],
])('what %j lose', (tasks, text) => expect(lostByMove(tasks)).toBe(text));
