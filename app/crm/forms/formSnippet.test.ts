import { afterEach, expect, test, vi } from 'vitest';
import { settings } from '#core/settings.ts';
import { formSnippet } from './formSnippet.ts';

afterEach(() => vi.restoreAllMocks());

test.each([
  ['https://api.northlight.example', 'https://api.northlight.example/api/crm/intake/a%22b'],
  ['https://api.northlight.example//', 'https://api.northlight.example/api/crm/intake/a%22b'],
  ['', `${location.origin}/api/crm/intake/a%22b`],
  ['/', `${location.origin}/api/crm/intake/a%22b`],
])('with the server at "%s" the snippet posts to %s', (base, address) => {
  vi.spyOn(settings, 'API_BASE', 'get').mockReturnValue(base);
  const lines = formSnippet('a"b').split('\n');
  expect(lines).toHaveLength(14);
  expect(lines[0]).toBe(`<form method="POST" action="${address}">`);
});
