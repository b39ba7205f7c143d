/*
 * Pins down how column names are normalised, matched with fields and checked for duplicates,
 * mostly as tables of names and expected results.
 */
import { expect, test } from 'vitest';
import { PROJECT_COLUMN_NAMES } from '../projects/projectCsv.ts';
import { autoMatchColumns, COLUMN_SYNONYMS, findDuplicateTargets, normalizeColumnName } from './columnMapping.ts';

test.each([
  ['E-mail Address', 'emailaddress'],
  ['Client_Rate', 'clientrate'],
  ['Prénom', 'prnom'],
  [42, '42'],
  [null, ''],
  [undefined, ''],
])('the name %j is normalised to "%s"', (name, expected) => {
  expect(normalizeColumnName(name)).toBe(expected);
});

// "clientemailaddress" contains both "client" and "clientemail", so it is matched only once
// `client` is taken. "constructor" is there because a plain object inherits a property of that
// name, which mustn't pass for a synonym.
test.each([
  ['the first that fits a field gets it', ['Company', 'Client'], ['client', '']],
  ['in whichever order', ['Client', 'Company'], ['client', '']],
  ['two fields are contained: neither is taken', ['Client Email Address'], ['']],
  ['unless one of them is gone', ['Client', 'Client Email Address'], ['client', 'client_email']],
  ['one field is contained', ['Client Notes'], ['client']],
  ['synonyms', ['E-mail Address', 'Zip Code', 'Code'], ['client_email', 'client_zip', 'project_acronym']],
  ['the field of a synonym is taken', ['Rate', 'Hourly Rate'], ['project_rate', '']],
  ['so is an exact one', ['Project', 'Project Name'], ['project', '']],
  ['names without a letter from a to z', ['', '  ', 'Όνομα', 'constructor'], ['', '', '', '']],
])('columns and fields: %s', (_, names, fields) => {
  // Keys that count up keep `Object.values` in the order of the columns.
  const columns = names.map((label, at) => ({ key: String(at), label }));
  expect(Object.values(autoMatchColumns(columns, PROJECT_COLUMN_NAMES))).toEqual(fields);
});

test('a synonym counts only where its field is offered', () => {
  expect(autoMatchColumns(['Company', 'Minutes'], ['duration'], { minutes: 'duration' })).toEqual({
    Company: '',
    Minutes: 'duration',
  });
  // "Company" stands for `client`, which isn't offered here.
  expect(autoMatchColumns(['Company'], ['client_name'])).toEqual({ Company: '' });
  // A name listed under two fields would lower this count, as the later entry replaces the
  // earlier.
  expect(Object.keys(COLUMN_SYNONYMS)).toHaveLength(52);
});

test('fields that are used twice', () => {
  expect([...findDuplicateTargets({ a: 'city', b: '', c: 'city', d: '', e: 'zip' })]).toEqual(['city']);
});
