import { expect, test } from 'vitest';
import { type AgentEnd, findFailure } from './findFailure.ts';

const summary = (fields: object) => `{"type":"assistant"}\n${JSON.stringify({ type: 'result', ...fields })}\n`;
const DONE = summary({ subtype: 'success', is_error: false, result: 'All done' });

test.each<[string, Partial<AgentEnd>, string | undefined]>([
  ['did its work', { stdout: DONE, stderr: 'a warning\n' }, undefined],
  ['ended without a word', {}, undefined],
  [
    'is not signed in',
    {
      code: 1,
      stdout: summary({ subtype: 'success', is_error: true, result: 'Invalid API key ·\nPlease run /login' }),
    },
    'Claude Code session exited with code 1: Invalid API key · Please run /login',
  ],
  [
    'gives up with a good exit code',
    { stdout: summary({ subtype: 'error_during_execution', errors: ['Out of credit'] }), stderr: 'a warning' },
    'Claude Code session ended with an error: Out of credit',
  ],
  [
    'has no turns left',
    { stdout: summary({ subtype: 'error_max_turns', is_error: false }) },
    'Claude Code session ended before the task was done: it has used up its turns',
  ],
  [
    'breaks off',
    { code: 3, stdout: '{"type":"assis', stderr: 'at main.js:1\n\u001B[31mError: no \u202Espace\u001B[39m\r\n\n' },
    'Claude Code session exited with code 3: Error: no space',
  ],
  [
    'knows no such option',
    { code: 1, stdout: 'Unknown option' },
    'Claude Code session exited with code 1: Unknown option',
  ],
  ['fails after its work', { code: 2, stdout: DONE }, 'Claude Code session exited with code 2'],
  ['is killed', { code: 'SIGKILL', stdout: '{"type":"assistant"}\n' }, 'Claude Code session exited with code SIGKILL'],
  [
    'says too much',
    { code: 1, stderr: 'no '.repeat(200) },
    `Claude Code session exited with code 1: ${'no '.repeat(100).trimEnd()}…`,
  ],
])('an agent that %s', (_, end, failure) => {
  expect(findFailure({ code: 0, stdout: '', stderr: '', ...end })).toBe(failure);
});
