import { expect, test } from 'vitest';
import { apiPath } from './apiPath.ts';

test.each([
  [apiPath`timers`, 'timers'],
  [apiPath`timer/stop/${7}`, 'timer/stop/7'],
  [apiPath`invoice/${'a/b ?#%'}/lines/${0}`, 'invoice/a%2Fb%20%3F%23%25/lines/0'],
  [apiPath`tasks/${'%2e%2e'}`, 'tasks/%252e%252e'],
  [apiPath`new-chats/filter/${'cut \ud83d'}`, 'new-chats/filter/cut%20%EF%BF%BD'],
  [apiPath`tasks/${'..'}/quick`, null],
  [apiPath`tasks/${'.'}`, null],
  [apiPath`tasks/${''}`, null],
  [apiPath`tasks/${undefined}`, null],
])('%s', (path, expected) => {
  expect(path).toBe(expected);
});
