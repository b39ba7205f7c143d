/*
 * Checks which project a new invoice row falls to, using sample lines and a short list of
 * projects.
 */
import { expect, test } from 'vitest';
import { sampleInvoice, sampleInvoiceLine } from '#testing/samples/invoice.ts';
import { projectOfRow } from './projectOfRow.ts';

/**
 * The first entry has another client, so falling back to the client's own must skip it and give
 * 'site'.
 */
const PROJECTS = [
  { id: 'other', client_id: 'c2' },
  { id: 'site', client_id: 'c1' },
  { id: 'app', client_id: 'c1' },
];
const agreed = { contract_id: 7, contract_amount: 500 };

test.each([
  ['that of the last line as people see it', ['app', 'other', 'app'], PROJECTS, 'other'],
  ['none that is deleted', ['app', 'gone'], PROJECTS, 'app'],
  ["the client's first", [null], PROJECTS, 'site'],
  ['none', ['gone'], PROJECTS.slice(0, 1), undefined],
])('a new row belongs to a project: %s', (_, places, projects, project) => {
  const lines = places.map((project_id, id) => sampleInvoiceLine({ id, project_id }));
  expect(projectOfRow({ invoice: sampleInvoice(), lines }, projects)).toBe(project);
});

// The contract line is passed in first, yet 'app' wins, because contract groups are listed after
// the rest.
test('what a contract bills stands last', () => {
  const lines = [sampleInvoiceLine({ project_id: 'app', ...agreed }), sampleInvoiceLine({ project_id: 'site' })];
  expect(projectOfRow({ invoice: sampleInvoice(), lines }, PROJECTS)).toBe('app');
});
